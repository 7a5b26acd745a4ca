#include "tools/pictures/AtlasBuilder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/data/tests/TemporaryFolder.h"
#include "tools/pictures/Palette.h"
#include "tools/pictures/PictureList.h"

namespace tools {
namespace {

using testing::HasSubstr;
using Pixel = std::vector<int>;

/// Four by two pixels: left half leaf green, right half half-transparent red, and a hidden blue part above all of it.
constexpr const char* kFlag =
    "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='2'>\n"
    "<rect width='2' height='2' fill='$leaf'/>\n"
    "<g id='right'><rect x='2' width='2' height='2' fill='#ff0000' fill-opacity='0.5'/></g>\n"
    "<g id='night' display='none'><rect width='4' height='2' fill='#0000ff'/></g></svg>";

struct Built {
    engine::AtlasFile atlas;

    Pixel At(const std::string& name, int x, int y) const {
        const auto& picture = atlas.pictures.at(name);
        const std::uint8_t* pixel = atlas.page.At(picture.x + x, picture.y + y);
        return {pixel[0], pixel[1], pixel[2], pixel[3]};
    }
};

Built Build(const engine::TemporaryFolder& folder, const std::string& lines) {
    const auto list = folder.Write("flags.pictures", lines);
    const auto palette = Palette::Load(folder.Write("palette.txt", "# colours\nleaf #10c020  grass\n"));
    return {BuildAtlas(list, ReadPictureList(list, folder), palette)};
}

std::string Complaint(const engine::TemporaryFolder& folder, const std::string& lines) {
    try {
        Build(folder, lines);
        return "";
    } catch (const std::runtime_error& mistake) {
        return mistake.what();
    }
}

const Pixel green{0x10, 0xc0, 0x20, 255}, red{128, 0, 0, 128}, blue{0, 0, 255, 255}, nothing{0, 0, 0, 0};

}  // namespace

TEST(AtlasBuilder, DrawsWhatTheListAsksFor) {
    const engine::TemporaryFolder folder;
    folder.Write("flag.svg", kFlag);
    const Built built = Build(folder,
                              "plain     flag.svg        4\n"
                              "turned    flag.svg        4  flip  border=1,0,2,1\n"
                              "tall      flag.svg        8  height=16\n"
                              "part      flag.svg#right  4\n"
                              "window    flag.svg        8  window=1,0,2,1\n"
                              "hidden    flag.svg#night  4\n");
    EXPECT_EQ(built.At("plain", 0, 0), green);
    EXPECT_EQ(built.At("plain", 3, 1), red);
    EXPECT_EQ(built.At("turned", 0, 0), red);
    EXPECT_EQ(built.At("turned", 3, 1), green);
    EXPECT_EQ(built.At("tall", 1, 15), green);
    EXPECT_EQ(built.At("part", 1, 0), nothing);
    EXPECT_EQ(built.At("part", 2, 0), red);
    EXPECT_EQ(built.At("hidden", 0, 0), blue);
    EXPECT_EQ(built.At("window", 1, 0), green);
    EXPECT_EQ(built.At("window", 2, 0), red);
    EXPECT_EQ(built.atlas.pictures.at("window").width, 4);
    EXPECT_EQ(built.atlas.pictures.at("window").height, 2);
    EXPECT_EQ(built.atlas.pictures.at("plain").height, 2);
    EXPECT_EQ(built.atlas.pictures.at("turned").border.right, 2);
}

TEST(AtlasBuilder, MirrorsWhatHasAFilter) {
    const engine::TemporaryFolder folder;
    folder.Write("soft.svg",
                 "<svg xmlns='http://www.w3.org/2000/svg' width='32' height='32'><filter id='f' x='4' y='4' width='9' "
                 "height='9' filterUnits='userSpaceOnUse' color-interpolation-filters='sRGB'><feGaussianBlur "
                 "stdDeviation='0.1'/></filter><rect x='4' y='4' width='9' height='9' fill='#00f' "
                 "filter='url(#f)'/></svg>");
    const Built built = Build(folder, "soft soft.svg 32 flip\n");
    EXPECT_EQ(built.At("soft", 8, 8), nothing);
    EXPECT_EQ(built.At("soft", 32 - 8, 8), blue);
}

TEST(AtlasBuilder, CutsAPictureOutOfPaper) {
    const engine::TemporaryFolder folder;
    folder.Write("flag.svg", kFlag);
    const Built built = Build(folder, "flag  flag.svg  40  rim=6\n");
    constexpr int margin = 18, middle = margin + 10;
    EXPECT_EQ(built.atlas.pictures.at("flag").width, 40 + 2 * margin);
    EXPECT_EQ(built.At("flag", margin + 5, middle), green);
    EXPECT_EQ(built.At("flag", margin - 4, middle), (Pixel{255, 255, 255, 255})) << "the rim";
    EXPECT_EQ(built.At("flag", margin + 30, middle), (Pixel{255, 127, 127, 255}))
        << "paper behind what is half transparent";
    const Pixel shadow = built.At("flag", margin + 20, margin + 20 + 10);
    EXPECT_GT(shadow[3], 10);
    EXPECT_LT(shadow[3], 130);
    EXPECT_EQ(built.At("flag", 0, 0), nothing);
}

TEST(AtlasBuilder, RepeatsTheOutermostPixelsAroundAPicture) {
    const engine::TemporaryFolder folder;
    folder.Write("flag.svg", kFlag);
    const Built built = Build(folder, "a flag.svg 4\nb flag.svg 4 flip\n");
    for (const std::string name : {"a", "b"}) {
        EXPECT_EQ(built.atlas.pictures.at(name).x % 4, 0);
        EXPECT_EQ(built.atlas.pictures.at(name).y % 4, 0);
        for (const int x : {0, 3})
            for (const int far : {1, 4}) {
                EXPECT_EQ(built.At(name, x, -far), built.At(name, x, 0));
                EXPECT_EQ(built.At(name, x, 1 + far), built.At(name, x, 1));
                EXPECT_EQ(built.At(name, x == 0 ? -far : 3 + far, 1 + far), built.At(name, x, 1));
            }
    }
}

TEST(AtlasBuilder, NamesThePlaceOfAMistake) {
    const engine::TemporaryFolder folder;
    folder.Write("flag.svg", kFlag);
    folder.Write("odd.svg",
                 "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='2'>\n<rect fill='$lava'/></svg>");
    folder.Write("cut.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='2'><rect");
    folder.Write("word.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='2'><text>Hi</text></svg>");
    EXPECT_THAT(Complaint(folder, "a word.svg 4"), HasSubstr("flags.pictures:1: word.svg: a drawing has no <text>"));
    EXPECT_THAT(Complaint(folder, "a odd.svg 4"), HasSubstr("odd.svg:2: the palette has no colour \"lava\""));
    EXPECT_THAT(Complaint(folder, "\na cut.svg 4"), HasSubstr("flags.pictures:2: cut.svg: "));
    EXPECT_THAT(Complaint(folder, "a flag.svg#moon 4"), HasSubstr("flags.pictures:1: flag.svg: "));
    EXPECT_THAT(Complaint(folder, "a flag.svg 4 border=3"), HasSubstr("flags.pictures:1: flag.svg: the border"));
}

}  // namespace tools
