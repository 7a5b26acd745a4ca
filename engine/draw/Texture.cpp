#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <utility>

#include "engine/draw/DriverWork.h"

namespace engine {
namespace {

std::uint64_t lastStamp = 0;

constexpr int kLevelCount = 3;  // as many as a TextureImage has

/// A multiple of 4, so that it can be halved twice, and never a power of two: software drivers compile a shader anew
/// (50 ms) for each mix of textures whose sizes are powers of two and ones whose sizes are not.
int StoredSize(int size) {
    const int whole = std::max(12, (size + 3) / 4 * 4);
    return std::has_single_bit(unsigned(whole)) ? whole + 4 : whole;
}

/// Repeats the last column and row, so that the edge of a picture doesn't blend with emptiness.
Image Extended(Image image, int width, int height) {
    if (image.width == width && image.height == height) return image;
    Image extended(width, height);
    for (int y = 0; y < height; ++y) {
        const std::uint8_t* from = image.At(0, std::min(y, image.height - 1));
        std::memcpy(extended.At(0, y), from, std::size_t(image.width) * 4);
        for (int x = image.width; x < width; ++x) std::memcpy(extended.At(x, y), from + (image.width - 1) * 4, 4);
    }
    return extended;
}

/// The averages of the four channels of two pixels, rounded down.
std::uint32_t Average(std::uint32_t a, std::uint32_t b) { return (a & b) + (((a ^ b) & 0xfefefefe) >> 1); }

Image Half(const Image& image) {
    Image half(image.width / 2, image.height / 2);
    for (int y = 0; y < half.height; ++y) {
        const std::uint8_t *upper = image.At(0, y * 2), *lower = image.At(0, y * 2 + 1);
        std::uint8_t* to = half.At(0, y);
        for (int x = 0; x < half.width; ++x) {
            std::uint32_t four[4];
            std::memcpy(four, upper + x * 8, 8);
            std::memcpy(four + 2, lower + x * 8, 8);
            const std::uint32_t average = Average(Average(four[0], four[3]), Average(four[1], four[2]));
            std::memcpy(to + x * 4, &average, 4);
        }
    }
    return half;
}

}  // namespace

TextureImage::TextureImage(Image image) : width_(image.width), height_(image.height) {
    levels_[0] =
        Extended(image.pixels.empty() ? Image(1, 1) : std::move(image), StoredSize(width_), StoredSize(height_));
    for (std::size_t i = 1; i < levels_.size(); ++i) levels_[i] = Half(levels_[i - 1]);
}

Texture::Texture(const TextureImage& image) : Texture(image.width_, image.height_) { Write(0, 0, image); }

Texture::Texture(int width, int height) : Texture(width, height, nullptr) { Create(); }

Texture::Texture(int width, int height, std::function<TextureImage()> makePicture)
    : stamp_(++lastStamp),
      width_(width),
      height_(height),
      pixelWidth_(1 / float(StoredSize(width))),
      pixelHeight_(1 / float(StoredSize(height))),
      makePicture_(std::move(makePicture)) {}

void Texture::Create() const {
    const DriverWork work;
    glGenTextures(1, &name_);
    glBindTexture(GL_TEXTURE_2D, name_);
    glTexStorage2D(GL_TEXTURE_2D, kLevelCount, GL_RGBA8, StoredSize(width_), StoredSize(height_));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

Texture::~Texture() { glDeleteTextures(1, &name_); }

unsigned Texture::Name() const {
    if (makePicture_) {
        const TextureImage picture = std::exchange(makePicture_, nullptr)();
        Create();
        Send(0, 0, picture, 0, picture.StoredHeight());
    }
    return name_;
}

void Texture::WriteRows(int x, int y, const TextureImage& part, int first, int count) {
    stamp_ = ++lastStamp;
    Send(x, y, part, first, count);
}

void Texture::Send(int x, int y, const TextureImage& part, int first, int count) const {
    const DriverWork work;  // it may first have to finish drawing from the texture
    glBindTexture(GL_TEXTURE_2D, name_);
    for (std::size_t i = 0; i < part.levels_.size(); ++i) {
        const Image& level = part.levels_[i];
        const int row = first >> i, rows = std::min(count >> i, level.height - row);
        glTexSubImage2D(GL_TEXTURE_2D, GLint(i), x >> i, (y >> i) + row, level.width, rows, GL_RGBA, GL_UNSIGNED_BYTE,
                        level.At(0, row));
    }
}

}  // namespace engine
