#include <gtest/gtest.h>

#include "app/tests/DailyPuzzles.h"
#include "backend/progress/PlayerDataController.h"
#include "backend/records/ChildProfile.h"
#include "engine/core/Clock.h"
#include "engine/data/Preferences.h"
#include "games/pipes_oneline/Scenes.h"
#include "games/tilematch/Scenes.h"
#include "hub/Scenes.h"
#include "hub/playground/DailyLockedTask.h"
#include "hub/spaces/SpacesManager.h"
#include "hub/world/PlayerMovement.h"
#include "hub/world/Space.h"
#include "shell/Scenes.h"

namespace app {
namespace {

using tilematch::GameController;

/// A child in the playground, at first in front of the house of the tile match.
class DailyDoorTest : public testing::Test {
protected:
    // A day on which the tile match is the quest, so that the other doors lead to the child's own next level.
    static void SetUpTestSuite() {
        engine::WallClock::SetSource([] { return std::chrono::sys_days(std::chrono::year(2026) / 1 / 1); });
    }
    static void TearDownTestSuite() { engine::WallClock::SetSource({}); }

    DailyDoorTest() {
        shell::AddScenes(world);
        hub::AddScenes(world);
        tilematch::AddScenes(world);
        pipes_oneline::AddScenes(world);
        shell::AddMainScene(world);
        world.Load("ScreenSwapper");
        world.Load("MainScene");
        played.WaitUntil([this] { return world.Find<hub::SpacesManager>() && Hub().CurrentSpace(); });
        played.Wait(0.5);
        Hub().LoadSpace("PlaygroundSpace");
        played.Wait(1);
        StandAt("DoorTileMatch");
    }

    void StandAt(const std::string& door) {
        door_ = door;
        Hub().player->SetPlayerPosition({Door().GetTransform().WorldPosition().x, 1});
        played.Wait(1);
    }

    hub::SpacesManager& Hub() { return *world.Find<hub::SpacesManager>(); }
    engine::Object& Door() { return *world.FindObject(door_); }
    GameController* Game() { return world.Find<GameController>(); }
    bool IsDone() {
        const hub::DoorState state = Door().Get<hub::DailyLockedTask>()->CurrentState();
        return state == hub::DoorState::Complete || state == hub::DoorState::DailyCompleted;
    }
    /// Under this name the device keeps how many levels the child has won.
    std::string Passed(const std::string& game) {
        return game + "_PlaygroundPassed_" + world.System<backend::PlayerDataController>().Child()->uuid;
    }
    void AwaitPlayground() {
        ASSERT_TRUE(played.WaitUntil([this] { return !world.Find<shell::IPlaygroundDaily>(); }, 10));
        played.WaitUntil(foundation::ScreenSwapper::IsScreenClear);
        EXPECT_EQ(Hub().CurrentSpace()->Code, "PlaygroundSpace");
    }

    foundation::PlayedApp played;
    engine::World& world = played.app.world;

private:
    std::string door_;
};

TEST_F(DailyDoorTest, TheTileMatchIsLeftOpenedAgainAndWon) {
    played.Tap("DoorTileMatch");
    EXPECT_TRUE(played.WaitUntil([this] { return Game() && Game()->IsGameActive(); }, 3)) << "a child waits";
    played.Tap("Home");
    played.Tap("LeaveYes");
    AwaitPlayground();
    EXPECT_FALSE(IsDone());

    played.Tap("DoorTileMatch");
    ASSERT_TRUE(played.WaitUntil([this] { return Game() && Game()->IsGameActive(); }, 3));
    MatchTiles(played);
    played.Tap("GoOn");
    AwaitPlayground();
    EXPECT_TRUE(IsDone());
    const backend::DailyManager& daily = world.System<backend::PlayerDataController>().daily;
    EXPECT_TRUE(daily.CurrentDaily()->IsComplete);
    EXPECT_EQ(daily.Streak(), 1);
}

TEST_F(DailyDoorTest, WhatIsWonOnTheMapIsNotAskedAgain) {
    played.Tap("DoorTileMatch");
    MatchTiles(played);
    played.Tap("ToMap");
    played.Tap("PlayNext");
    MatchTiles(played);
    played.Tap("GoOn");
    played.Tap("LeaveMap");
    AwaitPlayground();
    EXPECT_EQ(world.System<engine::Preferences>().GetInt(Passed("TileMatch")), 2);
}

TEST_F(DailyDoorTest, TheLastPipesAreLostTriedAgainAndWon) {
    auto& preferences = world.System<engine::Preferences>();
    preferences.SetInt(Passed("Pipes"), 198);
    StandAt("DoorPipes");
    played.Tap("DoorPipes");
    ASSERT_TRUE(played.WaitFor("LevelTag", 5));
    const Pipes::DataManager& game = *world.Find<Pipes::DataManager>();
    EXPECT_EQ(game.Mission(), 1);
    EXPECT_EQ(game.LevelNumber(), 7);
    ASSERT_TRUE(played.WaitFor("LoseSheet", 90));
    played.Tap("OnceMore");
    LetWaterRun(played);
    played.Tap("GoOn");
    AwaitPlayground();
    EXPECT_TRUE(IsDone());
    EXPECT_EQ(preferences.GetInt(Passed("Pipes")), 199);
}

TEST_F(DailyDoorTest, ALawnIsLeftOpenedAgainAndMown) {
    StandAt("DoorOneLine");
    played.Tap("DoorOneLine");
    played.Tap("Home");
    played.Tap("LeaveYes");
    AwaitPlayground();
    EXPECT_FALSE(IsDone());

    played.Tap("DoorOneLine");
    ASSERT_TRUE(played.WaitFor("LevelTag", 5));
    MowLawn(played);
    played.Tap("GoOn");
    AwaitPlayground();
    EXPECT_TRUE(IsDone());
}

}  // namespace
}  // namespace app
