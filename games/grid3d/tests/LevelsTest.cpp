#include <gtest/gtest.h>

#include <algorithm>
#include <optional>

#include "engine/core/Random.h"
#include "foundation/tests/TestApp.h"
#include "games/grid3d/flow/PlayedGrid.h"
#include "games/grid3d/flow/Solution.h"
#include "shell/games/LevelFolder.h"

namespace grid3d {
namespace {

const std::string kFolder = "Games_Data/Glimmer/Levels";

TEST(LevelsTest, EveryLevelHasADoor) {
    foundation::TestApp app;
    for (const std::string& path : shell::LevelsIn(app.world, kFolder)) {
        const auto level = LevelData::Load(app.world, path);
        ASSERT_TRUE(level) << path;
        const auto isDoor = [](const auto& cell) { return IsEndDoorObjType(cell.AboveBlockObjType); };
        EXPECT_EQ(std::ranges::count_if(level->cells, isDoor), 1) << path;
    }
    EXPECT_FALSE(LevelData::Load(app.world, kFolder + "/Level_0"));
}

/// The next touch comes after this many seconds, or when nothing moves any more.
void Do(PlayedGrid& played, const Solution::Touch& touch, double seconds) {
    GridMng& grid = played.grid;
    if (touch.cell) grid.HandlePress(*touch.cell);
    if (touch.button == "WarmthButton" && grid.Select(grid.board.Robot())) grid.Find<TemperaturePlayer>()->Open();
    const ObjInfo* inHand = grid.selection.Selected();
    if (touch.button == "Knob" && inHand && inHand->objType == ObjType::Magnet)
        grid.Find<MagnetManager>()->SetStrength(*inHand, int(touch.value));
    else if (touch.button == "Knob")
        grid.Find<TemperaturePlayer>()->SetTemperature(touch.value);
    do played.Wait(seconds);
    while (grid.IsBusy());
}

Solution::Touch AnyTouch(engine::Random& random, const LevelData& level) {
    if (random.Chance(0.15f)) return {.button = "WarmthButton"};
    if (random.Chance(0.3f)) return {.button = "Knob", .value = random.Chance(0.5f) ? 85.f : float(random.Whole(1, 4))};
    return {.cell = Cell{random.Whole(0, level.width), random.Whole(0, level.height)}};
}

/// Attempts after the first begin with a mess. Few need a new board, and then that is said at once. Every second child
/// is slow, so that more ice melts than should.
TEST(LevelsTest, TheDoorOfEveryLevelIsReachedFromAnywhere) {
    constexpr int kAttempts = 5, kMostTouches = 50;
    foundation::TestApp app;
    engine::Random random;
    int newBoards = 0;
    for (const std::string& path : shell::LevelsIn(app.world, kFolder)) {
        const LevelData level = LevelData::Load(app.world, path).value();
        const Solution solution(app.world, level);
        for (int attempt = 0; attempt < kAttempts; ++attempt) {
            SCOPED_TRACE(path + ", attempt " + std::to_string(attempt));
            const double seconds = attempt % 2 == 0 ? 1 : 6;
            std::optional<PlayedGrid> played(std::in_place, level);
            for (int i = 0; i < 4 * attempt && !played->grid.IsOver(); ++i)
                Do(*played, AnyTouch(random, level), seconds);
            const bool isOver = played->grid.IsOver();
            if (attempt > 0 && (isOver || solution.Next(played->grid).button == "Restart")) {
                played.emplace(level);
                newBoards += !isOver;
            }
            for (int i = 0; i < kMostTouches && !played->grid.IsOver(); ++i)
                Do(*played, solution.Next(played->grid), seconds);
            EXPECT_TRUE(played->grid.IsWon());
        }
    }
    EXPECT_LT(newBoards, 20);
}

}  // namespace
}  // namespace grid3d
