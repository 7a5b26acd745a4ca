#include <gtest/gtest.h>

#include "foundation/tests/TestApp.h"
#include "games/blocknumber/tests/PlayedLevel.h"
#include "shell/games/LevelFolder.h"

namespace blocknumber {
namespace {

const std::string kFolder = "Games_Data/Sumfall/Levels";

TEST(LevelsTest, EverySolutionWins) {
    foundation::TestApp app;
    const auto paths = shell::LevelsIn(app.world, kFolder);
    EXPECT_FALSE(paths.empty());
    for (const std::string& path : paths) {
        const auto level = LevelData::Load(app.world, path);
        ASSERT_TRUE(level) << path;
        SCOPED_TRACE(path + " " + level->name);
        PlayedLevel played(*level);
        played.Wait(3);
        for (const SolutionStep& step : level->solution) {
            EXPECT_EQ(played.play.GetOutcome(), LevelPlay::Outcome::None);
            if (step.from) {
                played.Tap(*step.from);
                EXPECT_TRUE(played.play.ActiveLiftable());
            }
            played.Tap(step.to);
            EXPECT_FALSE(played.play.ActiveLiftable());
        }
        EXPECT_EQ(played.play.GetOutcome(), LevelPlay::Outcome::Won);
    }
}

/// Walls, one way out, and no way around the doors.
TEST(LevelsTest, NoLevelIsWonByWalkingOnly) {
    foundation::TestApp app;
    for (const std::string& path : shell::LevelsIn(app.world, kFolder)) {
        PlayedLevel played(LevelData::Load(app.world, path).value());
        played.Wait(3);
        played.Tap(played.play.PortalPosition());
        EXPECT_EQ(played.play.GetOutcome(), LevelPlay::Outcome::None) << path;
    }
}

}  // namespace
}  // namespace blocknumber
