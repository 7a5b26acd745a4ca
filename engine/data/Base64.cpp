#include "engine/data/Base64.h"

#include <openssl/evp.h>

#include <algorithm>

namespace engine {
namespace {

const unsigned char* Raw(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }
unsigned char* Raw(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }

}  // namespace

std::string EncodeBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, 0);
    EVP_EncodeBlock(Raw(text), Raw(bytes), int(bytes.size()));
    return text;
}

std::optional<std::string> DecodeBase64(std::string_view text) {
    std::string bytes(text.size() / 4 * 3, 0);
    const int count = EVP_DecodeBlock(Raw(bytes), Raw(text), int(text.size()));
    const auto padding = text.size() - std::min(text.size(), text.find_last_not_of('=') + 1);
    if (count < 0 || padding > 2) return std::nullopt;
    bytes.resize(std::size_t(count) - padding);
    return bytes;
}

}  // namespace engine
