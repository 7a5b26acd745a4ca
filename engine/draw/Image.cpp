#include "engine/draw/Image.h"

#include <SDL_image.h>
#include <png.h>

#include <algorithm>
#include <cstring>

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

std::uint8_t Multiplied(int channel, int opacity) { return std::uint8_t((channel * opacity + 127) / 255); }
std::uint8_t Divided(int channel, int opacity) { return std::uint8_t((channel * 255 + opacity / 2) / opacity); }

void Premultiply(std::uint8_t* pixel) {
    for (int i = 0; i < 3; ++i) pixel[i] = Multiplied(pixel[i], pixel[3]);
}

void Unpremultiply(std::uint8_t* pixel) {
    if (pixel[3] == 0 || pixel[3] == 255) return;
    for (int i = 0; i < 3; ++i) pixel[i] = Divided(std::min(pixel[i], pixel[3]), pixel[3]);
}

/// The JPEG decoder paints the missing part of a cut file grey and calls it a success.
bool IsCutJpeg(std::span<const std::uint8_t> file) {
    if (file.size() < 4 || file[0] != 0xff || file[1] != 0xd8) return false;
    constexpr std::uint8_t endOfPicture[] = {0xff, 0xd9};
    return std::find_end(file.begin(), file.end(), std::begin(endOfPicture), std::end(endOfPicture)) == file.end();
}

void Append(png_structp png, png_bytep bytes, std::size_t count) {
    auto& file = *static_cast<std::vector<std::uint8_t>*>(png_get_io_ptr(png));
    file.insert(file.end(), bytes, bytes + count);
}

}  // namespace

std::optional<Image> DecodeImage(std::span<const std::uint8_t> file) {
    // Loading the decoders is not safe on two threads at once.
    static const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG | IMG_INIT_WEBP);
    if (formats == 0 || IsCutJpeg(file)) return {};

    SDL_RWops* reader = SDL_RWFromConstMem(file.data(), int(file.size()));
    if (!reader) return {};
    const Surface decoded(IMG_Load_RW(reader, 1), &SDL_FreeSurface);
    if (!decoded) return {};
    const Surface rgba(SDL_ConvertSurfaceFormat(decoded.get(), SDL_PIXELFORMAT_RGBA32, 0), &SDL_FreeSurface);
    if (!rgba) return {};

    Image image(rgba->w, rgba->h);
    for (int y = 0; y < image.height; ++y) {
        const auto* row = static_cast<const std::uint8_t*>(rgba->pixels) + std::ptrdiff_t(y) * rgba->pitch;
        std::memcpy(image.At(0, y), row, std::size_t(image.width) * 4);
    }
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
