#include "tools/pictures/PictureList.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/data/tests/TemporaryFolder.h"

namespace tools {

TEST(PictureList, ReadsNamesDrawingsAndOptions) {
    const engine::TemporaryFolder folder;
    folder.Write("a bird.svg", "");
    folder.Write("monkey-face.svg", "");
    const auto list =
        folder.Write("zoo.pictures",
                     "# name  drawing  width\n"
                     "\n"
                     "wing    \"a bird.svg#wing\"  90  height=40  border=1,2,3,4\n"
                     "monkey  @monkey-face   96  flip  border=5  rim=6  window=4,8,20,10   # a comment\n");
    const auto orders = ReadPictureList(list, folder);
    ASSERT_EQ(orders.size(), 2u);

    const PictureOrder& wing = orders[0];
    EXPECT_EQ(wing.line, 3);
    EXPECT_EQ(wing.name, "wing");
    EXPECT_EQ(wing.drawing, folder / "a bird.svg");
    EXPECT_EQ(wing.part, "wing");
    EXPECT_EQ(wing.width, 90);
    EXPECT_EQ(wing.height, 40);
    EXPECT_FALSE(wing.flipped);
    EXPECT_EQ(std::vector({wing.border.left, wing.border.bottom, wing.border.right, wing.border.top}),
              std::vector({1, 2, 3, 4}));

    const PictureOrder& monkey = orders[1];
    EXPECT_EQ(monkey.drawing, folder / "monkey-face.svg");
    EXPECT_TRUE(monkey.flipped);
    EXPECT_EQ(monkey.border.top, 5);
    EXPECT_EQ(monkey.rim, 6);
    EXPECT_EQ(monkey.window, std::vector({4, 8, 20, 10}));
}

TEST(PictureList, NamesFileAndLineOfAMistake) {
    const engine::TemporaryFolder folder;
    folder.Write("bird.svg", "");
    const struct {
        const char *line, *complaint;
    } cases[] = {
        {"owl", "expected a name, a drawing and a width"},
        {"owl bird.svg", "expected a name, a drawing and a width"},
        {"Owl! bird.svg 90", "\"Owl!\""},
        {"owl owl.svg 90", "no file \"owl.svg\""},
        {"owl @owl 90", "no icon \"@owl\""},
        {"owl bird.svg wide", "\"wide\" is no number"},
        {"owl bird.svg 0", "\"0\" is no number"},
        {"owl bird.svg 90px", "\"90px\" is no number"},
        {"owl bird.svg 90 border=1,2", "a border is"},
        {"owl bird.svg 90 border=-1", "\"-1\" is no number"},
        {"owl bird.svg 90 window=4,8,0,10", "a window is"},
        {"owl bird.svg 90 turned", "unknown option \"turned\""},
        {"bird bird.svg 90", "\"bird\" is there twice"},
    };
    for (const auto& [line, complaint] : cases) {
        const auto list = folder.Write("zoo.pictures", std::string("bird bird.svg 10\n") + line + "\n");
        try {
            ReadPictureList(list, folder);
            ADD_FAILURE() << "accepted: " << line;
        } catch (const std::runtime_error& mistake) {
            EXPECT_THAT(mistake.what(), testing::HasSubstr("zoo.pictures:2: ")) << line;
            EXPECT_THAT(mistake.what(), testing::HasSubstr(complaint));
        }
    }
}

}  // namespace tools
