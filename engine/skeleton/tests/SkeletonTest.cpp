#include "engine/skeleton/Skeleton.h"

#include "engine/core/World.h"
#include "engine/core/tests/LogLines.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/tests/TemporaryFolder.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/tests/DrawingTest.h"

namespace engine {
namespace {

/// A head on a stick, eight units high, that can bow to the left.
constexpr char kTable[] = R"({
    "height": 8,
    "bones": {"root": [null, 0, 0, 0], "neck": ["root", 0, 2, 0]},
    "slots": {"BODY": "root", "HEAD": "neck"},
    "bodies": {"short": {}, "long": {"bones": {"neck": [0, 5, 0]}, "plays": {"Bow": "Stand"}}},
    "tints": {"green": "#00ff00"},
    "pictures": {"kit/white": [0.5, 0.5, 1, 1]},
    "skins": {"plain": {"BODY": "kit/white", "HEAD": "kit/white", "HEAD:shut": ["kit/white", "green"]},
              "bald": {"HEAD": null}},
    "animations": {
        "Stand": {"seconds": 1, "loop": true, "ease": "Linear"},
        "Bow": {"seconds": 1, "loop": false, "ease": "Linear", "turn": {"neck": [[0, 0], [0.5, 90], [1, 90]]},
                "show": {"HEAD": [[0, ""], [0.4, "shut"]]}}
    }
})";

class SkeletonTest : public DrawingTest {
protected:
    SkeletonTest() {
        AtlasFile atlas;
        atlas.page = Image(8, 8);
        std::fill(atlas.page.pixels.begin(), atlas.page.pixels.end(), 255);
        atlas.pictures["white"] = {.width = 8, .height = 8};
        const auto file = atlas.Write();
        Files().Save(folder / "pictures/kit.atlas", {reinterpret_cast<const char*>(file.data()), file.size()});
        world.Provide(pictures);
        Object& object = world.ActiveScene().Add("Figure");
        object.GetTransform().SetPosition({32, 32}).SetSize({64, 64});
        figure = object.Add<Skeleton>();
        figure->SetData(data);
        figure->SetSkin(data->skins.At("plain"), "short");
    }
    std::string Seen() {
        return Show([this] { figure->Draw(*painter, white); });
    }

    TemporaryFolder folder;
    Pictures pictures{folder};
    World world;
    std::shared_ptr<const SkeletonData> data = SkeletonData::Read(*ParseJson(kTable));
    Ref<Skeleton> figure;
};

const std::string kEmpty = "........\n", kMiddle = "....w...\n";

TEST_F(SkeletonTest, MovesItsPicturesWithTheirBonesAndThenStandsAgain) {
    const std::string upright = kEmpty + kEmpty + kEmpty + kEmpty + kEmpty + kMiddle + kEmpty + kMiddle;
    figure->Play("Stand");
    EXPECT_EQ(Seen(), upright);
    figure->Play("Bow");
    world.Frame(0.6);
    EXPECT_EQ(Seen(), kEmpty + kEmpty + kEmpty + kEmpty + kEmpty + "...g....\n" + kEmpty + kMiddle);
    world.Frame(0.5);
    EXPECT_EQ(figure->Playing(), "Stand");
    world.Frame(0.3);
    EXPECT_EQ(Seen(), upright);
}

TEST_F(SkeletonTest, AnotherBodyHasItsOwnBonesAndMovements) {
    figure->Play("Bow");
    figure->SetSkin(data->skins.At("plain"), "long");
    world.Frame(0.6);
    EXPECT_EQ(Seen(), kEmpty + kEmpty + kMiddle + kEmpty + kEmpty + kEmpty + kEmpty + kMiddle);
}

TEST_F(SkeletonTest, WhatIsPutOnReplacesWhatWasThere) {
    SkeletonSkin skin = data->skins.At("plain");
    skin.Add(data->skins.At("bald"));
    figure->SetSkin(skin, "short");
    figure->SetSlotColor("BODY", red);
    EXPECT_EQ(Seen().substr(7 * kEmpty.size()), "....r...\n");
    EXPECT_EQ(Seen().substr(0, 7 * kEmpty.size()).find_first_not_of(".\n"), std::string::npos);
}

TEST_F(SkeletonTest, ATableThatMakesNoSenseIsOneLineInTheLog) {
    LogLines log;
    Json table = *ParseJson(kTable);
    table["slots"]["HAT"] = "tail";
    EXPECT_FALSE(SkeletonData::Read(table));
    table.erase("slots");
    EXPECT_FALSE(SkeletonData::Read(table));
    EXPECT_EQ(log.Take().size(), 2u);
}

}  // namespace
}  // namespace engine
