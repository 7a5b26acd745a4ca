#include <gtest/gtest.h>

#include "games/grid3d/board/PlayerDeathAnimation.h"
#include "games/grid3d/flow/PlayedGrid.h"
#include "games/grid3d/lasers/LaserManager.h"

namespace grid3d {
namespace {

// On the board as it is written, lasers shine: 89 up, 90 right, 91 down, 92 left.

const std::vector<LaserBeam>& Beams(const PlayedGrid& played) { return played.grid.Find<LaserManager>()->Beams(); }

TEST(LasersTest, LightGoesOnUntilSomethingStopsIt) {
    const struct {
        const char* name;
        std::string board;
        int length;
    } cases[] = {
        {"the edge", "100009000 100000000 100000000", 2},
        {"far away", "100009000 100000000 100000000 100000000 100000000 100000000 100000000 100000000 100000000", 8},
        {"a stone", "100009000 100000000 100001000 100000000", 1},
        {"a neighbour", "100009000 100001000", 0},
        {"not a hole, nor what lies in it", "100009000 300000000 325000000 100000000", 3},
        {"not a button", "100009000 100000086 100000000", 2},
        {"a closed gate", "100009000 902008100 100000000", 0},
        {"the other laser", "100009000 100000000 100009200", 1},
    };
    for (const auto& c : cases) {
        PlayedGrid played("100008000 " + c.board);
        ASSERT_EQ(Beams(played).size(), 1u) << c.name;
        EXPECT_EQ(Beams(played)[0].length, c.length) << c.name;
    }
}

TEST(LasersTest, MirrorsSendLightRoundCorners) {
    const struct {
        const char* laser;
        const char* mirror;
        Cell end;  // where it leaves the board
    } cases[] = {
        {"89", "23", {0, 1}}, {"90", "23", {1, 2}}, {"91", "23", {2, 1}}, {"92", "23", {1, 0}},
        {"89", "24", {2, 1}}, {"90", "24", {1, 0}}, {"91", "24", {0, 1}}, {"92", "24", {1, 2}},
    };
    for (const auto& c : cases) {
        const std::string laser = c.laser;
        const auto cell = [&laser](const char* from) { return laser == from ? "10000" + laser + "00" : "100000000"; };
        PlayedGrid played("100008000 " + cell("91") + " 100000000\n" + cell("90") + " 10000" + c.mirror + "00 " +
                          cell("92") + "\n100000000 " + cell("89") + " 100000000");
        ASSERT_EQ(Beams(played).size(), 2u);
        EXPECT_EQ(Beams(played)[1].start + StepTo(Beams(played)[1].direction), c.end) << laser << " " << c.mirror;
    }
}

TEST(LasersTest, LightThatGoesInACircleEnds) {
    PlayedGrid played(
        "100009000 100002400 100002300\n"
        "100008000 100002300 100002400");
    EXPECT_LE(Beams(played).size(), 5u);
}

TEST(LasersTest, AReceiverOpensItsGateWhileItIsLit) {
    for (const bool looksThere : {true, false}) {
        PlayedGrid played("100009000 100000000 " + std::string(looksThere ? "902009300" : "901009300") +
                          " 901008100\n100000000 100003000 100008000 100000000");
        EXPECT_EQ(played.At({0, 1}).aboveBlockGO == nullptr, looksThere);
        played.Select({2, 0});
        played.grid.movement.HandleGridStepPressed({2, 1});
        played.Wait(1);
        EXPECT_TRUE(played.At({0, 1}).aboveBlockGO);
    }
}

TEST(LasersTest, AButtonThatIsLeftClosesNoGateWhoseReceiverIsLit) {
    PlayedGrid played(
        "100009000 100000000 902009300 901008100\n"
        "100000086 100003000 100008000 100000000");
    ASSERT_TRUE(played.Select({2, 0}));
    EXPECT_TRUE(played.Tap({3, 0}));
    EXPECT_TRUE(played.Tap({2, 0}));
    EXPECT_FALSE(played.At({0, 1}).aboveBlockGO);
}

TEST(LasersTest, WoodBurnsToAshAndLeavesAllElse) {
    PlayedGrid played(
        "100009000 100000086 100000000 100000000\n"
        "100000000 100003000 100008000 901008100");
    ASSERT_TRUE(played.Select({2, 0}));
    played.grid.movement.HandleGridStepPressed({2, 1});
    played.Wait(2);
    EXPECT_FALSE(played.At({0, 0}).aboveBlockGO) << "it still stands on the button";
    EXPECT_FALSE(played.Select({1, 0}));
    EXPECT_TRUE(PlayedGrid("100003000 100008000").Select({1, 0})) << "on the next board nothing burns";
    played.Wait(2);
    EXPECT_TRUE(played.Select({1, 0}));
    EXPECT_FALSE(played.At({2, 1}).aboveBlockGO);
    EXPECT_EQ(played.At({2, 1}).abovePassGO->objType, ObjType::DoorButton);
    EXPECT_TRUE(played.At({0, 0}).aboveBlockGO);
}

TEST(LasersTest, TapsDoNothingUntilAllWoodHasBurnt) {
    PlayedGrid played("100009000 100003000 100003000 100003000\n100008000 100000000 100000000 100000000");
    EXPECT_FALSE(played.Select({3, 0}));
    played.grid.HandlePress({2, 0});  // the robot is in hand
    EXPECT_FALSE(played.grid.movement.CurrentWalk());
    played.Wait(3.5);
    EXPECT_TRUE(played.Select({3, 0}));
}

TEST(LasersTest, TheRobotDiesInTheLightAndStaysDead) {
    PlayedGrid played(
        "100001000 100009100 100001000\n"
        "100008000 100000000 100004700");
    int deaths = 0;
    played.grid.OnDeath.Add([&deaths](GlimmerDeath cause) { deaths += cause == GlimmerDeath::Laser; });
    played.grid.HandlePress({0, 0});
    played.Wait(1);
    EXPECT_EQ(deaths, 0);
    played.Wait(2);
    EXPECT_EQ(deaths, 1);
    EXPECT_FALSE(played.Select({1, 0}));
    played.grid.HandlePress({0, 0});
    played.Settle();
    EXPECT_EQ(CellAt(played.grid.board.Robot().mover.position), (Cell{1, 0}));
    EXPECT_FALSE(played.grid.IsWon());
    EXPECT_EQ(deaths, 1);
}

TEST(LasersTest, IceInTheLightCanNotBeSaved) {
    PlayedGrid played(
        "100009000 100000000 100001000\n"
        "100000000 100006100 100008000");
    ASSERT_TRUE(played.Select({1, 0}));
    played.grid.movement.HandleGridStepPressed({1, 1});
    played.Wait(1);
    EXPECT_FALSE(played.Select({1, 1}));
    EXPECT_TRUE(played.Select({0, 0}));
    EXPECT_EQ(Beams(played)[0].length, 0);
    played.Wait(5);
    EXPECT_EQ(Beams(played)[0].length, 1);
}

TEST(LasersTest, TheRobotFallsOnItsBackWhereThereIsRoom) {
    const struct {
        const char* behind;
        bool lies;
    } cases[] = {{"100000000", true}, {"100001000", false}, {"200000000", false}};
    for (const auto& c : cases) {
        GridMng grid(ReadLevel(std::string("100000000 ") + c.behind + "\n100009000 100008000"));
        AddLasers(grid);
        grid.Add<PlayerDeathAnimation>();
        for (int i = 0; i < 120; ++i) grid.Update(1 / 60.f);
        const engine::PlacedPiece robot = grid.board.Robot().look[0];
        EXPECT_EQ(robot.lean.x == -90, c.lies) << c.behind;
        grid.Update(1);
        EXPECT_EQ(grid.board.Robot().look[0], robot) << "it has come to rest";
    }
}

}  // namespace
}  // namespace grid3d
