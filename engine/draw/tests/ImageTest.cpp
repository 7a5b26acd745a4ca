#include "engine/draw/Image.h"

#include <gtest/gtest.h>
#include <webp/encode.h>

#include <cstdio>  // the next one needs it
#include <cstdlib>

#include <jpeglib.h>

#include "engine/core/Random.h"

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
    jpeg_compress_struct jpeg;
    jpeg_error_mgr errors;
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char* bytes = nullptr;
    unsigned long count = 0;
    jpeg_mem_dest(&jpeg, &bytes, &count);
    jpeg.image_width = unsigned(image.width);
    jpeg.image_height = unsigned(image.height);
    jpeg.input_components = 4;
    jpeg.in_color_space = JCS_EXT_RGBA;
    jpeg_set_defaults(&jpeg);
    jpeg_start_compress(&jpeg, true);
    for (int y = 0; y < image.height; ++y) {
        JSAMPROW row = image.At(0, y);
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    const std::vector<std::uint8_t> file(bytes, bytes + count);
    std::free(bytes);
    return file;
}

std::vector<std::uint8_t> WebP(const Image& image) {
    std::uint8_t* bytes = nullptr;
    const std::size_t count =
        WebPEncodeRGBA(image.pixels.data(), image.width, image.height, image.width * 4, 90, &bytes);
    const std::vector<std::uint8_t> file(bytes, bytes + count);
    WebPFree(bytes);
    return file;
}

TEST(Image, PngKeepsTranslucentPixels) {
    const Image image = Gradient();
    const auto decoded = DecodeImage(EncodePng(image));
    ASSERT_TRUE(decoded);
    ASSERT_EQ(decoded->width, image.width);
    ASSERT_EQ(decoded->height, image.height);
    for (std::size_t i = 0; i < image.pixels.size(); ++i) ASSERT_NEAR(decoded->pixels[i], image.pixels[i], 1) << i;
}

TEST(Image, CutFilesAreRefused) {
    for (const auto& whole : {EncodePng(Gradient()), Jpeg(Gradient()), WebP(Gradient())}) {
        const auto decoded = DecodeImage(whole);
        ASSERT_TRUE(decoded);
        EXPECT_EQ(decoded->width, 60);
        EXPECT_NEAR(decoded->At(50, 39)[1], Gradient().At(50, 39)[1], 12);
        for (std::size_t length = 0; length + 20 < whole.size(); ++length)
            ASSERT_FALSE(DecodeImage({whole.data(), length})) << length << " of " << whole.size() << " bytes";
    }
}

TEST(Image, DamagedFilesDoNoHarm) {
    Random random(3);
    for (const auto& whole : {EncodePng(Gradient()), Jpeg(Gradient()), WebP(Gradient())}) {
        for (int i = 0; i < 500; ++i) {
            std::vector<std::uint8_t> damaged = whole;
            for (int k = random.Whole(1, 5); k > 0; --k)
                damaged[std::size_t(random.Whole(0, int(whole.size())))] = std::uint8_t(random.Next());
            DecodeImage(damaged);
        }
    }
}

TEST(Image, HugeAndStrangeFilesAreRefused) {
    EXPECT_FALSE(DecodeImage(EncodePng(Image(8193, 1))));
    EXPECT_FALSE(DecodeImage(Jpeg(Image(1, 8193))));
    EXPECT_FALSE(DecodeImage(WebP(Image(8193, 1))));
    for (const std::string text : {"", "GIF89a", "/* XPM */\nstatic char* a[] = {\"1 1 1 1\"};", "<svg/>"})
        EXPECT_FALSE(DecodeImage(std::vector<std::uint8_t>(text.begin(), text.end()))) << text;
}

}  // namespace
}  // namespace engine
