#include "engine/draw/AtlasFile.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using Bytes = std::vector<std::uint8_t>;

AtlasFile SmallAtlas() {
    AtlasFile atlas;
    atlas.page = Image(5, 3);
    for (std::size_t i = 0; i < atlas.page.pixels.size(); ++i) atlas.page.pixels[i] = std::uint8_t(i * 7);
    atlas.pictures["star"] = {.x = 1, .y = 0, .width = 4, .height = 3, .border = {1, 2, 3, 1}};
    atlas.pictures["dot"] = {.x = 0, .y = 2, .width = 1, .height = 1};
    return atlas;
}

}  // namespace

TEST(AtlasFile, ComesBackAsItWasWritten) {
    const AtlasFile atlas = SmallAtlas();
    const auto read = AtlasFile::Read(atlas.Write());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->page.width, 5);
    EXPECT_EQ(read->page.height, 3);
    EXPECT_EQ(read->page.pixels, atlas.page.pixels);

    ASSERT_EQ(read->pictures.size(), 2u);
    const AtlasFile::Picture& star = read->pictures.at("star");
    EXPECT_EQ(std::vector({star.x, star.y, star.width, star.height}), std::vector({1, 0, 4, 3}));
    EXPECT_EQ(std::vector({star.border.left, star.border.bottom, star.border.right, star.border.top}),
              std::vector({1, 2, 3, 1}));
}

TEST(AtlasFile, IsNothingWhenCutAnywhere) {
    const Bytes file = SmallAtlas().Write();
    for (std::size_t size = 0; size < file.size(); ++size)
        EXPECT_FALSE(AtlasFile::Read({file.data(), size})) << "cut to " << size << " bytes";
}

TEST(AtlasFile, IsNothingWhenItContradictsItself) {
    const struct {
        const char* what;
        void (*spoil)(AtlasFile&);
    } cases[] = {
        {"a picture beyond the right edge", [](AtlasFile& a) { a.pictures["star"].x = 2; }},
        {"a picture beyond the lower edge", [](AtlasFile& a) { a.pictures["star"].y = 1; }},
        {"a picture before the page", [](AtlasFile& a) { a.pictures["star"].x = -1; }},
        {"a width that overflows", [](AtlasFile& a) { a.pictures["star"].width = 2147483647; }},
        {"borders that overlap", [](AtlasFile& a) { a.pictures["star"].border.left = 2; }},
        {"fewer pixels than the page has", [](AtlasFile& a) { a.page.pixels.resize(8); }},
        {"more pixels than the page has", [](AtlasFile& a) { a.page.pixels.resize(80); }},
        {"a page without end", [](AtlasFile& a) { a.page.width = 2000000000; }},
    };
    for (const auto& [what, spoil] : cases) {
        AtlasFile atlas = SmallAtlas();
        spoil(atlas);
        EXPECT_FALSE(AtlasFile::Read(atlas.Write())) << what;
    }
}

TEST(AtlasFile, IsNothingForAnotherKindOfFile) {
    for (const std::string text :
         {"\x89PNG\r\n\x1a\n", "{\"width\":1}", "\2\0\0\0{}", "\2\0\0\0[]more than enough text"})
        EXPECT_FALSE(AtlasFile::Read(Bytes(text.begin(), text.end()))) << text;
}

}  // namespace engine
