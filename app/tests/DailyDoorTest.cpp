#include <gtest/gtest.h>

#include "backend/progress/PlayerDataController.h"
#include "engine/core/Clock.h"
#include "foundation/screens/ScreenSwapper.h"
#include "foundation/tests/PlayedApp.h"
#include "games/tilematch/Scenes.h"
#include "games/tilematch/levels/TrialPlayer.h"
#include "games/tilematch/play/GameController.h"
#include "hub/Scenes.h"
#include "hub/player/PlayerMovement.h"
#include "hub/playground/DailyLockedTask.h"
#include "hub/spaces/Space.h"
#include "hub/spaces/SpacesManager.h"
#include "shell/Scenes.h"

namespace app {
namespace {

using tilematch::GameController;

/// A child in front of the house of the tile match.
class DailyDoorTest : public testing::Test {
protected:
    DailyDoorTest() {
        // It is the game of this day.
        engine::WallClock::SetSource([] { return std::chrono::sys_days(std::chrono::year(2026) / 1 / 1); });
        shell::AddScenes(world);
        hub::AddScenes(world);
        tilematch::AddScenes(world);
        shell::AddMainScene(world);
        world.Load("ScreenSwapper");
        world.Load("MainScene");
        played.WaitUntil([this] { return world.Find<hub::SpacesManager>() && Hub().CurrentSpace(); });
        played.Wait(0.5);
        Hub().LoadSpace("PlaygroundSpace");
        played.Wait(1);
        Hub().player->SetPlayerPosition({Door().GetTransform().WorldPosition().x, 1});
        played.Wait(1);
    }

    ~DailyDoorTest() override { engine::WallClock::SetSource({}); }

    hub::SpacesManager& Hub() { return *world.Find<hub::SpacesManager>(); }
    engine::Object& Door() { return *world.FindObject("DoorTileMatch"); }
    GameController* Game() { return world.Find<GameController>(); }
    bool IsDone() {
        const hub::DoorState state = Door().Get<hub::DailyLockedTask>()->CurrentState();
        return state == hub::DoorState::DailyCompleted;
    }
    void AwaitPlayground() {
        ASSERT_TRUE(played.WaitUntil([this] { return !Game(); }, 10));
        played.WaitUntil([] { return !foundation::ScreenSwapper::IsAnimating; });
        EXPECT_EQ(Hub().CurrentSpace()->Code, "PlaygroundSpace");
    }

    foundation::PlayedApp played{{.width = 1920, .height = 1080}};
    engine::World& world = played.app.world;
};

TEST_F(DailyDoorTest, TheTileMatchIsLeftOpenedAgainAndWon) {
    played.Tap("DoorTileMatch");
    EXPECT_TRUE(played.WaitUntil([this] { return Game() && Game()->IsGameActive(); }, 3)) << "a child waits";
    played.Tap("Home");
    played.Tap("Leave");
    AwaitPlayground();
    EXPECT_FALSE(IsDone());

    played.Tap("DoorTileMatch");
    ASSERT_TRUE(played.WaitUntil([this] { return Game() && Game()->IsGameActive(); }, 3));
    engine::Random random;
    tilematch::TrialPlayer player(random);
    while (Game()->IsGameActive()) {
        if (const int tile = player.Choose(*Game()->Level()); tile >= 0) Game()->OnObjectClicked(tile);
        played.Wait(0.3);
    }
    played.Tap("GoOn");
    AwaitPlayground();
    EXPECT_TRUE(IsDone());
    const backend::DailyManager& daily = world.System<backend::PlayerDataController>().daily;
    EXPECT_TRUE(daily.CurrentDaily()->IsComplete);
    EXPECT_EQ(daily.Streak(), 1);
}

}  // namespace
}  // namespace app
