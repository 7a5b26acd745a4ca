#include "app/Scenes.h"

#include <gtest/gtest.h>

#include "foundation/tests/PlayedApp.h"

namespace app {
namespace {

TEST(Scenes, BringTheirContentAndWayRoundAndTakeThemAway) {
    foundation::PlayedApp played;
    engine::World& world = played.app.world;
    AddScenes(world);
    world.AddRecipe("Upright", {.build = [](engine::Scene&) {}, .orientation = engine::Orientation::Portrait});
    world.Load("Upright");
    world.Load("FallingObjects");
    played.app.Step();
    EXPECT_TRUE(played.app.sounds.IsLoaded("falling"));
    EXPECT_EQ(played.app.GetOrientation(), engine::Orientation::Landscape);

    world.Unload(*world.FindScene("FallingObjects"));
    played.Wait(0.1);
    EXPECT_FALSE(played.app.sounds.IsLoaded("falling"));
    EXPECT_EQ(played.app.GetOrientation(), engine::Orientation::Portrait);
}

}  // namespace
}  // namespace app
