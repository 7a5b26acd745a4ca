#include "engine/draw/AtlasFile.h"

#include <zstd.h>

#include <cstring>
#include <nlohmann/json.hpp>
#include <stdexcept>

namespace engine {
namespace {

// The file is: the length of the header (4 bytes, lowest first), the header as JSON, the page's pixels as one zstd
// frame.
using nlohmann::json;

constexpr std::size_t lengthBytes = 4;
constexpr int largestSide = 16384;
constexpr int compression = 9;  // higher levels take ten times as long for 3 % less

json Header(const AtlasFile& atlas) {
    json pictures = json::object();
    for (const auto& [name, p] : atlas.pictures)
        pictures[name] = {{"x", p.x},
                          {"y", p.y},
                          {"width", p.width},
                          {"height", p.height},
                          {"border", {p.border.left, p.border.bottom, p.border.right, p.border.top}}};
    return {{"width", atlas.page.width}, {"height", atlas.page.height}, {"pictures", std::move(pictures)}};
}

int NumberUpTo(int most, const json& value) {
    if (!value.is_number_unsigned() || value.get<std::uint64_t>() > std::uint64_t(most))
        throw std::out_of_range("a number of the atlas is out of its range");
    return value.get<int>();
}

AtlasFile::Picture ReadPicture(const json& from, int pageWidth, int pageHeight) {
    AtlasFile::Picture picture;
    picture.width = NumberUpTo(pageWidth, from.at("width"));
    picture.height = NumberUpTo(pageHeight, from.at("height"));
    picture.x = NumberUpTo(pageWidth - picture.width, from.at("x"));
    picture.y = NumberUpTo(pageHeight - picture.height, from.at("y"));

    const json& border = from.at("border");
    picture.border.left = NumberUpTo(picture.width, border.at(0));
    picture.border.bottom = NumberUpTo(picture.height, border.at(1));
    picture.border.right = NumberUpTo(picture.width - picture.border.left, border.at(2));
    picture.border.top = NumberUpTo(picture.height - picture.border.bottom, border.at(3));
    return picture;
}

Image ReadPage(const json& header, std::span<const std::uint8_t> packed) {
    const int width = NumberUpTo(largestSide, header.at("width"));
    const int height = NumberUpTo(largestSide, header.at("height"));
    const std::size_t size = std::size_t(width) * std::size_t(height) * 4;
    // Asked before the page is allocated, so that a broken header can't demand a gigabyte.
    if (ZSTD_getFrameContentSize(packed.data(), packed.size()) != size) throw std::length_error("not the page's size");

    Image page(width, height);
    if (ZSTD_decompress(page.pixels.data(), size, packed.data(), packed.size()) != size)
        throw std::runtime_error("the page's pixels are cut or broken");
    return page;
}

}  // namespace

std::vector<std::uint8_t> AtlasFile::Write() const {
    const std::string header = Header(*this).dump();
    const std::size_t start = lengthBytes + header.size();
    std::vector<std::uint8_t> file(start + ZSTD_compressBound(page.pixels.size()));
    for (std::size_t i = 0; i < lengthBytes; ++i) file[i] = std::uint8_t(header.size() >> (8 * i));
    std::memcpy(&file[lengthBytes], header.data(), header.size());
    file.resize(start + ZSTD_compress(file.data() + start, file.size() - start, page.pixels.data(), page.pixels.size(),
                                      compression));
    return file;
}

std::optional<AtlasFile> AtlasFile::Read(std::span<const std::uint8_t> file) try {
    if (file.size() < lengthBytes) return {};
    std::size_t length = 0;
    for (std::size_t i = 0; i < lengthBytes; ++i) length |= std::size_t(file[i]) << (8 * i);
    const auto rest = file.subspan(lengthBytes);
    if (length > rest.size()) return {};

    const json header = json::parse(rest.begin(), rest.begin() + std::ptrdiff_t(length));
    AtlasFile atlas;
    atlas.page = ReadPage(header, rest.subspan(length));
    for (const auto& [name, picture] : header.at("pictures").items())
        atlas.pictures[name] = ReadPicture(picture, atlas.page.width, atlas.page.height);
    return atlas;
} catch (const std::exception&) {
    return {};
}

}  // namespace engine
