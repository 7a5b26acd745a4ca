#include "engine/draw/Image.h"

#include <SDL_image.h>
#include <gtest/gtest.h>

#include <fstream>
#include <iterator>

namespace engine {
namespace {

Image Gradient() {
    Image image(60, 40);
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            std::uint8_t* pixel = image.At(x, y);
            pixel[3] = std::uint8_t(y * 6);
            pixel[0] = std::uint8_t(pixel[3] * x / 60);
            pixel[1] = std::uint8_t(pixel[3] / 2);
        }
    }
    return image;
}

std::vector<std::uint8_t> Jpeg(Image image) {
    const std::string path = testing::TempDir() + "engine_image_test.jpg";
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(image.pixels.data(), image.width, image.height, 32,
                                                              image.width * 4, SDL_PIXELFORMAT_RGBA32);
    IMG_SaveJPG(surface, path.c_str(), 90);
    SDL_FreeSurface(surface);
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

TEST(Image, PngKeepsTranslucentPixels) {
    const Image image = Gradient();
    const auto decoded = DecodeImage(EncodePng(image));
    ASSERT_TRUE(decoded);
    ASSERT_EQ(decoded->width, image.width);
    ASSERT_EQ(decoded->height, image.height);
    for (std::size_t i = 0; i < image.pixels.size(); ++i) ASSERT_NEAR(decoded->pixels[i], image.pixels[i], 1) << i;
}

TEST(Image, CutAndStrangeFilesAreRefused) {
    for (const auto& whole : {EncodePng(Gradient()), Jpeg(Gradient())}) {
        EXPECT_TRUE(DecodeImage(whole));
        for (const std::size_t length : {std::size_t(0), std::size_t(3), whole.size() / 2, whole.size() * 9 / 10}) {
            EXPECT_FALSE(DecodeImage({whole.data(), length})) << length << " of " << whole.size() << " bytes";
        }
    }
    const std::vector<std::uint8_t> text(500, 'a');
    EXPECT_FALSE(DecodeImage(text));
}

}  // namespace
}  // namespace engine
