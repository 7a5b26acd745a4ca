#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "foundation/tests/TestApp.h"
#include "games/blocknumber/tests/PlayedLevel.h"

namespace blocknumber {
namespace {

constexpr int kLevels = 29;

std::string PathOf(int number) { return "Games_Data/Sumfall/Levels/Level_" + std::to_string(number); }

Cell CellOf(const engine::Json& point) { return {point.at("x"), point.at("y")}; }

TEST(LevelsTest, EverySolutionWins) {
    foundation::TestApp app;
    for (int number = 1; number <= kLevels; ++number) {
        const auto level = LevelData::Load(app.world, PathOf(number));
        ASSERT_TRUE(level) << number;
        SCOPED_TRACE(std::to_string(number) + " " + level->name);
        const auto text = app.world.System<engine::Files>().Read(app.world.System<engine::Folders>().content /
                                                                 (PathOf(number) + ".json"));
        const auto json = engine::ParseJson(*text);
        PlayedLevel played(*level);
        played.Wait(3);
        for (const auto& act : json->at("solution")) {
            EXPECT_EQ(played.play.GetOutcome(), LevelPlay::Outcome::None);
            if (act.contains("from")) {
                played.Tap(CellOf(act["from"]));
                EXPECT_TRUE(played.play.ActiveLiftable()) << act;
            }
            played.Tap(CellOf(act["to"]));
            EXPECT_FALSE(played.play.ActiveLiftable()) << act;
        }
        EXPECT_EQ(played.play.GetOutcome(), LevelPlay::Outcome::Won);
    }
}

/// Walls, one way out, and no way around the doors.
TEST(LevelsTest, NoLevelIsWonByWalkingOnly) {
    foundation::TestApp app;
    for (int number = 1; number <= kLevels; ++number) {
        PlayedLevel played(LevelData::Load(app.world, PathOf(number)).value());
        played.Wait(3);
        played.Tap(played.play.PortalPosition());
        EXPECT_EQ(played.play.GetOutcome(), LevelPlay::Outcome::None) << number;
    }
}

}  // namespace
}  // namespace blocknumber
