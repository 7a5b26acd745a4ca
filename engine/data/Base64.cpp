#include "engine/data/Base64.h"

#include <openssl/evp.h>

#include <algorithm>

namespace engine {

std::optional<std::string> DecodeBase64(std::string_view text) {
    std::string bytes(text.size() / 4 * 3, 0);
    const int count = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                      reinterpret_cast<const unsigned char*>(text.data()), int(text.size()));
    const auto padding = text.size() - std::min(text.size(), text.find_last_not_of('=') + 1);
    if (count < 0 || padding > 2) return {};
    bytes.resize(std::size_t(count) - padding);
    return bytes;
}

}  // namespace engine
