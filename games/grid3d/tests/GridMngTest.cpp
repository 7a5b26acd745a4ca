#include <gtest/gtest.h>

#include "games/grid3d/flow/PlayedGrid.h"
#include "games/grid3d/level/LevelData.h"

namespace grid3d {
namespace {

// Boards are one row here unless they need more; their first cell has the highest x.

void Pass(GridMng& grid, float seconds) {
    for (; seconds > 0; seconds -= 1 / 60.f) grid.Update(1 / 60.f);
}

Cell CellOf(const GridMng& grid, const ObjInfo& object) { return grid.board.GetNode(object)->gridPos; }

TEST(GridMngTest, TheRobotWalksToTheDoorTileByTile) {
    GridMng grid(ReadLevel("100008000 100000000 100000000 100004700"));
    grid.HandlePress({0, 0});
    Pass(grid, .3f);
    EXPECT_EQ(CellOf(grid, grid.board.Robot()), (Cell{2, 0}));
    EXPECT_FALSE(grid.IsWon());
    Pass(grid, .3f);
    EXPECT_TRUE(grid.IsWon());
    EXPECT_EQ(grid.board.Robot().mover.position, CenterOf({1, 0}));
}

TEST(GridMngTest, ANewTapTurnsAWalkAtTheNextTile) {
    GridMng grid(ReadLevel("100000000 100000000 100008000 100000000 100000000 100004700"));
    grid.HandlePress({1, 0});
    Pass(grid, .1f);
    grid.HandlePress({5, 0});
    Pass(grid, .2f);
    EXPECT_EQ(CellOf(grid, grid.board.Robot()), (Cell{2, 0}));
    Pass(grid, 1);
    EXPECT_EQ(CellOf(grid, grid.board.Robot()), (Cell{5, 0}));
    EXPECT_FALSE(grid.IsBusy());
}

TEST(GridMngTest, ADoorIsEnteredOnlyFromWhereItLooks) {
    // The door looks north. The short way would come from the side.
    GridMng grid(ReadLevel("100000000 100000000\n100008000 100004100"));
    grid.HandlePress({0, 0});
    Pass(grid, .3f);
    EXPECT_FALSE(grid.IsWon());
    Pass(grid, .5f);
    EXPECT_TRUE(grid.IsWon());
    EXPECT_EQ(CellOf(grid, grid.board.Robot()), (Cell{0, 1}));

    GridMng closed(ReadLevel("100001000 100001000\n100008000 100004100"));
    closed.HandlePress({0, 0});
    Pass(closed, 1);
    EXPECT_FALSE(closed.IsWon());
}

TEST(GridMngTest, AHoleBeforeTheDoorLosesTheRobotAndNeverWins) {
    GridMng grid(ReadLevel("100008000 300000000 100004700"));
    int deaths = 0;
    grid.OnDeath.Add([&](GlimmerDeath cause) { deaths += cause == GlimmerDeath::Hole; });
    grid.HandlePress({0, 0});
    Pass(grid, .6f);
    EXPECT_EQ(deaths, 0);
    Pass(grid, 3);
    EXPECT_EQ(deaths, 1);
    EXPECT_FALSE(grid.IsWon());
    grid.HandlePress({0, 0});
    Pass(grid, 1);
    EXPECT_FALSE(grid.IsWon());
    EXPECT_FALSE(grid.Select(grid.board.Robot()));
}

TEST(GridMngTest, ButtonsOpenAllGatesOfTheirNumber) {
    GridMng grid(ReadLevel("100003000 100000086 902008100 100008000 902008100 902008200 100004700"));
    const auto isOpen = [&](int x) { return grid.board.GetNode(Cell{x, 0})->abovePassGO != nullptr; };
    grid.HandlePress({6, 0});
    grid.HandlePress({5, 0});
    Pass(grid, .5f);
    EXPECT_TRUE(isOpen(4));
    EXPECT_TRUE(isOpen(2));
    EXPECT_FALSE(isOpen(1));
}

TEST(GridMngTest, AGateIsOpenWhileAnythingIsOnOneOfItsButtons) {
    // Wood has stood on the first button from the beginning.
    GridMng grid(ReadLevel("100003086 100000000 100000086 100008000 902008100 100004700"));
    const auto isOpen = [&] { return grid.board.GetNode(Cell{1, 0})->abovePassGO != nullptr; };
    const auto move = [&](Cell from, Cell to) {
        grid.HandlePress(from);
        grid.HandlePress(to);
        Pass(grid, .5f);
    };
    Pass(grid, .1f);
    EXPECT_TRUE(isOpen());
    move({2, 0}, {3, 0});
    move({5, 0}, {4, 0});
    EXPECT_TRUE(isOpen()) << "the robot holds it";
    move({3, 0}, {2, 0});
    EXPECT_FALSE(isOpen());
}

TEST(GridMngTest, AGateWaitsForWhoIsOnTheWayIn) {
    // From the button over one tile into the gate: the button is free before the robot is there.
    GridMng grid(ReadLevel("100008000 100000086 902008100 100000000 100004700"));
    ObjInfo& robot = grid.board.Robot();
    grid.HandlePress({3, 0});
    Pass(grid, .5f);
    grid.HandlePress({1, 0});
    Pass(grid, .3f);
    EXPECT_EQ(CellOf(grid, robot), (Cell{2, 0}));
    Pass(grid, .3f);
    ASSERT_EQ(CellOf(grid, robot), (Cell{1, 0}));
    Pass(grid, .1f);
    EXPECT_NE(grid.board.GetNode(Cell{2, 0})->aboveBlockGO, nullptr) << "it closes behind the robot";
}

TEST(GridMngTest, IronCannotBeMovedByHand) {
    GridMng grid(ReadLevel("100008000 100002700 100000000 100004700"));
    grid.HandlePress({2, 0});
    EXPECT_TRUE(grid.board.Robot().IsPlayer() && grid.selection.Selected() == &grid.board.Robot());
}

TEST(GridMngTest, ACubeSinksLevelWithTheFloorAndTheRobotIsInHandAgain) {
    GridMng grid(ReadLevel("100003000 300000000 100008000 100000000 100004700"));
    ObjInfo& wood = *grid.board.GetNode(Cell{4, 0})->aboveBlockGO;
    grid.HandlePress({4, 0});
    grid.HandlePress({3, 0});
    Pass(grid, 1.5f);
    EXPECT_EQ(wood.mover.position.z, kBigHoleHeight);
    EXPECT_EQ(grid.selection.Selected(), nullptr);
    grid.HandlePress({0, 0});
    Pass(grid, 1);
    EXPECT_TRUE(grid.IsWon());
}

}  // namespace
}  // namespace grid3d
