#include <gtest/gtest.h>

#include <algorithm>
#include <sstream>

#include "foundation/tests/TestApp.h"
#include "games/grid3d/tests/PlayedBoard.h"

namespace grid3d {
namespace {

constexpr int kLevels = 34;

std::string PathOf(int number) { return "Games_Data/Glimmer/Levels/Level_" + std::to_string(number); }

TEST(LevelsTest, EveryLevelHasADoor) {
    foundation::TestApp app;
    for (int number = 1; number <= kLevels; ++number) {
        const auto level = LevelData::Load(app.world, PathOf(number));
        ASSERT_TRUE(level) << number;
        const auto isDoor = [](const auto& cell) { return IsEndDoorObjType(cell.AbovBlockObjType); };
        EXPECT_EQ(std::ranges::count_if(level->cells, isDoor), 1) << number;
    }
    EXPECT_FALSE(LevelData::Load(app.world, PathOf(kLevels + 1)));
}

/// "select 2-0, tap 0-1" chooses the thing in column 2 of the lowest row and sends it to the door.
void Play(PlayedBoard& played, const std::string& way) {
    std::istringstream acts(way);
    std::string act;
    char separator;
    for (Cell cell; acts >> act >> cell.x >> separator >> cell.y; acts >> separator) {
        EXPECT_FALSE(played.won);
        EXPECT_TRUE(act == "select" ? played.Select(cell) : played.Tap(cell)) << act << " " << cell.x << "-" << cell.y;
    }
}

/// Those in which nothing has to melt, burn, be pulled or be lit.
TEST(LevelsTest, TheDoorIsReachedByWalkingAndCarrying) {
    const struct {
        int level;
        const char* way;
    } cases[] = {
        {6, "select 2-0, tap 2-1, select 3-0, tap 0-1"},
        {7, "tap 3-0, select 2-1, tap 3-1, select 0-0, tap 2-1, select 3-0, tap 0-1"},
        {8, "select 2-1, tap 1-0, select 3-0, tap 0-1"},
        {9, "tap 4-2, select 1-0, tap 2-1, select 4-0, tap 3-1, select 4-2, tap 0-2"},
        {10, "select 1-1, tap 2-0, select 3-1, tap 1-1, select 2-0, tap 2-1, select 1-1, tap 0-3"},
        {19, "select 3-0, tap 2-1, select 4-0, tap 0-1, select 4-1, tap 0-2"},
        {21, "select 3-0, tap 2-0, select 4-0, tap 4-1, select 5-0, tap 0-1"},
        {26, "select 1-0, tap 3-0, select 3-1, tap 0-2"},
        {27, "select 2-0, tap 2-1, select 4-3, tap 3-1, select 4-0, tap 0-3"},
        {28, "tap 4-2, tap 0-2"},
        {29, "select 3-1, tap 2-1, select 4-1, tap 1-1, select 5-1, tap 0-2"},
    };
    foundation::TestApp app;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.level);
        PlayedBoard played(LevelData::Load(app.world, PathOf(c.level)).value());
        Play(played, c.way);
        EXPECT_TRUE(played.won);
    }
}

}  // namespace
}  // namespace grid3d
