#include "games/grid3d/board/GridMng.h"

#include <gtest/gtest.h>

#include "games/grid3d/level/LevelData.h"

namespace grid3d {
namespace {

void Pass(GridMng& grid, float seconds) {
    for (; seconds > 0; seconds -= 1 / 60.f) grid.Update(1 / 60.f);
}

TEST(GridMngTest, TheRobotWalksToTheDoorTileByTile) {
    GridMng grid(ReadLevel("100008000 100000000 100000000 100004700"));
    grid.HandlePress({0, 0});
    Pass(grid, .3f);
    EXPECT_EQ(grid.board.GetNode(grid.board.Robot())->gridPos, (Cell{2, 0}));
    EXPECT_FALSE(grid.IsWon());
    Pass(grid, .3f);
    EXPECT_TRUE(grid.IsWon());
    EXPECT_EQ(grid.board.Robot().mover.position, CenterOf({1, 0}));
}

}  // namespace
}  // namespace grid3d
