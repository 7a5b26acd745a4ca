#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "foundation/tests/TestApp.h"
#include "games/blocknumber/tests/PlayedLevel.h"
#include "shell/games/LevelFolder.h"

namespace blocknumber {
namespace {

const std::string kFolder = "Games_Data/Sumfall/Levels";

Cell CellOf(const engine::Json& point) { return {point.at("x"), point.at("y")}; }

TEST(LevelsTest, EverySolutionWins) {
    foundation::TestApp app;
    const auto paths = shell::LevelsIn(app.world, kFolder);
    EXPECT_FALSE(paths.empty());
    for (const std::string& path : paths) {
        const auto level = LevelData::Load(app.world, path);
        ASSERT_TRUE(level) << path;
        SCOPED_TRACE(path + " " + level->name);
        const auto text =
            app.world.System<engine::Files>().Read(app.world.System<engine::Folders>().content / (path + ".json"));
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
    for (const std::string& path : shell::LevelsIn(app.world, kFolder)) {
        PlayedLevel played(LevelData::Load(app.world, path).value());
        played.Wait(3);
        played.Tap(played.play.PortalPosition());
        EXPECT_EQ(played.play.GetOutcome(), LevelPlay::Outcome::None) << path;
    }
}

}  // namespace
}  // namespace blocknumber
