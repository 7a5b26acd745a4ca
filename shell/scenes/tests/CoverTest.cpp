#include <gtest/gtest.h>

#include "foundation/screens/ScreenSwapper.h"
#include "foundation/tests/PlayedApp.h"
#include "shell/scenes/ScreenSwapperScene.h"
#include "ui/Buttons.h"
#include "ui/Page.h"

namespace shell {
namespace {

TEST(CoverTest, NoFingerOpensADoorBehindIt) {
    foundation::PlayedApp played;
    engine::World& world = played.app.world;
    int opened = 0;
    world.Build("Covers", BuildScreenSwapperScene);
    world.Build("Hall", [&](engine::Scene& scene) {
        ui::IconButton(ui::Page(scene, "Hall"), {.name = "Door", .icon = "ui/home", .onClick = [&] { ++opened; }});
    });
    played.Wait(0.5);
    const engine::Vec2 door = played.screen.Pressable("Door");
    played.touches.Press(1, door);  // rests there
    foundation::ScreenSwapper::instance->SwapScreens("Default", {});
    played.Wait(0.1);  // the clouds are still at the sides
    played.TapAt(door);
    played.touches.Release(1, door);
    EXPECT_EQ(opened, 0);

    played.Wait(3);
    played.TapAt(door);
    EXPECT_EQ(opened, 1);
}

}  // namespace
}  // namespace shell
