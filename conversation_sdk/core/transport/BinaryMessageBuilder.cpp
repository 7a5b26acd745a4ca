#include "conversation_sdk/core/transport/BinaryMessageBuilder.h"

#include <charconv>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/data/Json.h"

namespace kivo {
namespace {

constexpr std::size_t kHeadLength = 5;

std::string Chunk(BinaryMessageBuilder::ChunkType type, std::string_view content) {
    std::string chunk{char(type)};
    for (int byte = 0; byte < 4; ++byte) chunk += char(content.size() >> (8 * byte));
    return chunk.append(content);
}

std::uint32_t ReadLength(std::string_view bytes) {
    std::uint32_t length = 0;
    for (int byte = 4; byte-- > 0;) length = length << 8 | std::uint8_t(bytes[std::size_t(byte)]);
    return length;
}

std::string Name(std::uint8_t type) {
    switch (BinaryMessageBuilder::ChunkType(type)) {
        case BinaryMessageBuilder::ChunkType::Data:
            return "Data";
        case BinaryMessageBuilder::ChunkType::Audio:
            return "Audio";
        case BinaryMessageBuilder::ChunkType::Interrupt:
            return "Interrupt";
        default:
            return std::to_string(type);
    }
}

}  // namespace

std::string BinaryMessageBuilder::BuildMessage(const Map& data, std::string_view audioData) {
    engine::Json metadata = engine::Json::object();
    for (const auto& [key, value] : data) metadata[key] = value ? engine::Json(*value) : engine::Json();
    const auto bson = engine::Json::to_bson(metadata);
    engine::LogInfo("BSON bytes length: " + std::to_string(bson.size()));  // not what it says, which may be private

    std::string message = Chunk(ChunkType::Data, {reinterpret_cast<const char*>(bson.data()), bson.size()});
    if (!audioData.empty()) message += Chunk(ChunkType::Audio, audioData);
    return message + char(ChunkType::Complete);
}

void BinaryMessageBuilder::LogBinaryContent(std::string_view data) {
    for (std::size_t place = 0; place < data.size();) {
        const auto type = std::uint8_t(data[place]);
        if (ChunkType(type) == ChunkType::Complete)
            return engine::LogInfo("Found completion marker at position " + std::to_string(place));
        if (data.size() - place < kHeadLength) return;
        const std::size_t length = ReadLength(data.substr(place + 1, 4));
        if (data.size() - place - kHeadLength < length) return;
        const std::string content = ChunkType(type) == ChunkType::Data
                                        ? "[BSON data]"
                                        : "[Binary data of length " + std::to_string(length) + "]";
        engine::LogInfo("Chunk type: " + Name(type) + ", Length: " + std::to_string(length) + ", Content: " + content);
        place += kHeadLength + length;
    }
}

std::string BinaryMessageBuilder::BytesToHexString(std::string_view bytes, bool includeHyphens) {
    constexpr char kDigits[] = "0123456789ABCDEF";
    std::string hex;
    for (const char byte : bytes) {
        if (includeHyphens && !hex.empty()) hex += '-';
        hex += kDigits[std::uint8_t(byte) >> 4];
        hex += kDigits[byte & 15];
    }
    return hex;
}

std::string BinaryMessageBuilder::HexStringToBytes(std::string_view hex) {
    std::string digits(hex), bytes;
    std::erase(digits, '-');
    if (digits.size() % 2 != 0) throw std::invalid_argument("A digit is missing.");
    for (std::size_t i = 0; i < digits.size(); i += 2) {
        std::uint8_t byte = 0;
        const char* const end = digits.data() + i + 2;
        if (std::from_chars(digits.data() + i, end, byte, 16).ptr != end)
            throw std::invalid_argument("These are no hexadecimal digits.");
        bytes += char(byte);
    }
    return bytes;
}

}  // namespace kivo
