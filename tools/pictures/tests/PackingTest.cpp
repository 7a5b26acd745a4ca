#include "tools/pictures/Packing.h"

#include <gtest/gtest.h>

namespace tools {

TEST(Packing, KeepsPicturesApartAndWastesLittle) {
    std::vector<Size> sizes;
    long used = 0;
    for (int i = 0; i < 150; ++i) {
        sizes.push_back({20 + i * 37 % 180, 20 + i * 53 % 230});
        used += long(sizes.back().width) * sizes.back().height;
    }
    const Packing packing = Pack(sizes, 2048);
    ASSERT_EQ(packing.corners.size(), sizes.size());
    EXPECT_LT(long(packing.page.width) * packing.page.height * 0.9, used) << "more than a tenth is empty";

    std::vector<bool> taken(std::size_t(packing.page.width) * std::size_t(packing.page.height));
    for (std::size_t i = 0; i < sizes.size(); ++i) {
        const auto [x, y] = packing.corners[i];
        ASSERT_LE(x + sizes[i].width, packing.page.width);
        ASSERT_LE(y + sizes[i].height, packing.page.height);
        for (int row = y; row < y + sizes[i].height; ++row)
            for (int column = x; column < x + sizes[i].width; ++column) {
                const std::size_t pixel = std::size_t(row) * std::size_t(packing.page.width) + std::size_t(column);
                ASSERT_FALSE(taken[pixel]) << "picture " << i << " lies on another";
                taken[pixel] = true;
            }
    }
}

TEST(Packing, IsEmptyWhenThePicturesDontFit) {
    EXPECT_TRUE(Pack({{60, 60}, {60, 60}}, 100).corners.empty());
    EXPECT_TRUE(Pack({{101, 1}}, 100).corners.empty());
    EXPECT_EQ(Pack({{100, 50}, {50, 50}, {50, 50}}, 100).corners.size(), 3u);
}

}  // namespace tools
