#include "engine/draw/Image.h"

#include <png.h>

#include <algorithm>
#include <cstring>

#include "engine/draw/PictureFormats.h"

namespace engine {
namespace {

std::uint8_t Multiplied(int channel, int opacity) { return std::uint8_t((channel * opacity + 127) / 255); }
std::uint8_t Divided(int channel, int opacity) { return std::uint8_t((channel * 255 + opacity / 2) / opacity); }

void Premultiply(std::uint8_t* pixel) {
    for (int i = 0; i < 3; ++i) pixel[i] = Multiplied(pixel[i], pixel[3]);
}

void Unpremultiply(std::uint8_t* pixel) {
    if (pixel[3] == 0 || pixel[3] == 255) return;
    for (int i = 0; i < 3; ++i) pixel[i] = Divided(std::min(pixel[i], pixel[3]), pixel[3]);
}

void Append(png_structp png, png_bytep bytes, std::size_t count) {
    auto& file = *static_cast<std::vector<std::uint8_t>*>(png_get_io_ptr(png));
    file.insert(file.end(), bytes, bytes + count);
}

}  // namespace

std::optional<Image> DecodeImage(std::span<const std::uint8_t> file) {
    Image image;
    const bool isWhole = IsPng(file)    ? ReadPng(file, image)
                         : IsJpeg(file) ? ReadJpeg(file, image)
                                        : ReadWebP(file, image);
    if (!isWhole) return {};
    for (std::size_t i = 0; i < image.pixels.size(); i += 4) Premultiply(&image.pixels[i]);
    return image;
}

std::vector<std::uint8_t> EncodePng(const Image& image) {
    std::vector<std::uint8_t> file;
    file.reserve(image.pixels.size() / 4);
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    png_set_write_fn(png, &file, Append, nullptr);
    // These two make a screen 20 times faster to write than the defaults, for a file that is a little larger.
    png_set_compression_level(png, 1);
    png_set_filter(png, PNG_FILTER_TYPE_BASE, PNG_FILTER_SUB);
    png_set_IHDR(png, info, png_uint_32(image.width), png_uint_32(image.height), 8, PNG_COLOR_TYPE_RGBA,
                 PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_write_info(png, info);

    std::vector<std::uint8_t> row(std::size_t(image.width) * 4);
    for (int y = 0; y < image.height; ++y) {
        std::memcpy(row.data(), image.At(0, y), row.size());
        for (std::size_t i = 0; i < row.size(); i += 4) Unpremultiply(&row[i]);
        png_write_row(png, row.data());
    }
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
    return file;
}

}  // namespace engine
