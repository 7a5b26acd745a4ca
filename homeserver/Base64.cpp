#include "homeserver/Base64.h"

#include <sodium.h>

#include "homeserver/http/Refusal.h"

namespace homeserver {

std::string ToBase64(const std::string& bytes) {
    std::string text(sodium_base64_encoded_len(bytes.size(), sodium_base64_VARIANT_ORIGINAL), 0);
    sodium_bin2base64(text.data(), text.size(), reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(),
                      sodium_base64_VARIANT_ORIGINAL);
    text.pop_back();  // the end mark
    return text;
}

std::string FromBase64(const std::string& text) {
    std::string bytes(text.size(), 0);
    std::size_t count = 0;
    if (sodium_base642bin(reinterpret_cast<unsigned char*>(bytes.data()), bytes.size(), text.data(), text.size(),
                          nullptr, &count, nullptr, sodium_base64_VARIANT_ORIGINAL) != 0)
        throw Refusal{400, "This isn't base64."};
    bytes.resize(count);
    return bytes;
}

}  // namespace homeserver
