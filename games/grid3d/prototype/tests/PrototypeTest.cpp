#include "games/grid3d/prototype/Prototype.h"

#include <gtest/gtest.h>

#include "games/grid3d/board/GridDataHistoryMng.h"
#include "games/grid3d/level/LevelData.h"

namespace grid3d {
namespace {

TEST(PrototypeTest, MagnetsTakeTheMetalThatTheySeeAndKeepIt) {
    const struct {
        const char* name;
        std::string between, cube;
        Cell end;
    } cases[] = {
        {"iron from afar", "100000000 100000000", "100002700", {3, 1}},
        {"gold, too", "100000000 100000000", "100002900", {3, 1}},
        {"no wood", "100000000 100000000", "100003000", {1, 1}},
        {"nothing behind a stone", "100001000 100000000", "100002700", {1, 1}},
        {"nothing in a hole", "100000000 100000000", "325000000", {1, 1}},
    };
    for (const auto& c : cases) {
        GridMng grid(ReadLevel("100005200 " + c.between + " " + c.cube + " 100000000\n" +
                               "100000000 100000000 100000000 100000000 100008000"),
                     GameMode::POC);
        AddPrototype(grid);
        for (int i = 0; i < 240; ++i) grid.Update(1 / 60.f);
        const BoardNode& node = *grid.board.GetNode(c.end);
        ASSERT_TRUE(node.aboveBlockGO || node.holeBlockGO) << c.name;
        const bool isTaken = node.aboveBlockGO && node.aboveBlockGO->IsPulledByMagnet();
        EXPECT_EQ(isTaken, c.end != (Cell{1, 1})) << c.name;
        EXPECT_EQ(grid.Find<GridDataHistoryMng>()->Snapshots().size(), isTaken ? 3u : 1u) << c.name;
    }
}

TEST(PrototypeTest, NothingGoesUntilItIsChosen) {
    GridMng grid(ReadLevel("100008000 100000000 100004700"), GameMode::POC);
    AddPrototype(grid);
    grid.HandlePress({1, 0});
    EXPECT_FALSE(grid.movement.CurrentWalk());
    grid.HandlePress({2, 0});
    grid.HandlePress({1, 0});
    EXPECT_TRUE(grid.movement.CurrentWalk());
}

}  // namespace
}  // namespace grid3d
