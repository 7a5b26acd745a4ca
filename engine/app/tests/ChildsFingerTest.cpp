#include "engine/app/ChildsFinger.h"

#include <gtest/gtest.h>

#include <vector>

#include "engine/core/World.h"
#include "engine/show/Canvas.h"
#include "engine/show/Mask.h"
#include "engine/show/Stage.h"
#include "engine/touch/Touches.h"
#include "engine/touch/tests/Box.h"
#include "engine/widgets/Button.h"

namespace engine {
namespace {

/// A canvas of 1000 × 1000 pixels with a button of 300 × 200 in its middle.
class ChildsFingerTest : public testing::Test {
protected:
    ChildsFingerTest() {
        world.System<Stage>().SetScreen({1000, 1000});
        root.Add<Canvas>().reference = {1000, 1000};
        list.GetTransform().SetSize({1000, 1000});
        AddButton(list, "Wave", {}, {300, 200});
    }
    static Object& AddButton(Object& parent, const char* name, Vec2 place, Vec2 size) {
        Object& button = parent.Add(name);
        button.GetTransform().SetPosition(place).SetSize(size);
        button.Add<Box>();
        button.Add<Button>();
        return button;
    }
    /// Where many taps come down, around the middle of the button.
    std::vector<Vec2> Taps() {
        std::vector<Vec2> places;
        for (int i = 0; i < 400; ++i) places.push_back(world.System<ChildsFinger>().On("Wave").down - Vec2{500, 500});
        return places;
    }

    World world;
    Object& root = world.ActiveScene().Add("canvas");
    Object& list = root.Add("list");
};

TEST_F(ChildsFingerTest, TapsAnywhereOnAThingAndSlips) {
    Vec2 low, high;
    for (const Vec2 place : Taps()) {
        low = {std::min(low.x, place.x), std::min(low.y, place.y)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    for (const auto& [farthest, most] : {std::pair{-low.x, 100}, {high.x, 100}, {-low.y, 67}, {high.y, 67}}) {
        EXPECT_LE(farthest, most);
        EXPECT_GT(farthest, most - 5);
    }
    const ChildsFinger::Tap tap = world.System<ChildsFinger>().At({500, 500});
    EXPECT_EQ(tap.down, Vec2(500, 500));
    EXPECT_NEAR(Distance(tap.down, tap.up), 12, 0.1);
    EXPECT_EQ(ChildsFinger(world).At({}).up, ChildsFinger(world).At({}).up) << "each run is the same";
}

TEST_F(ChildsFingerTest, StaysOnWhatIsSeenOfTheThing) {
    Object& button = *root.FindBelow("Wave");
    const Stage& stage = world.System<Stage>();
    button.GetTransform().SetRotation(45);
    for (const Vec2 place : Taps()) {
        const Vec2 onButton = stage.ToScreen(button).Inverse() * (place + Vec2{500, 500});
        ASSERT_TRUE((Rect{-100.1f, -66.8f, 200.2f, 133.6f}.Contains(onButton))) << onButton.x << " " << onButton.y;
    }
    button.GetTransform().SetRotation(0);
    list.GetTransform().SetSize({1000, 60});
    list.Add<Mask>();
    AddButton(list, "Help", {120, 0}, {60, 60});
    for (const Vec2 place : Taps()) {
        ASSERT_LE(std::abs(place.y), 20.1f) << "the rest is cut off";
        ASSERT_LT(place.x, 90) << "there the other one is seen";
    }
}

}  // namespace
}  // namespace engine
