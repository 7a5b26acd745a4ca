#include <gtest/gtest.h>

#include <algorithm>

#include "foundation/tests/TestApp.h"
#include "games/grid3d/level/LevelData.h"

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

}  // namespace
}  // namespace grid3d
