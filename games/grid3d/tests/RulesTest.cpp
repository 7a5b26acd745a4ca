#include <gtest/gtest.h>

#include <optional>

#include "games/grid3d/tests/PlayedBoard.h"

namespace grid3d {
namespace {

using Obj = GSDT_Obj;

// Boards are one row here; their first cell has the highest x.

TEST(RulesTest, WhatGetsIntoAHoleDependsOnBoth) {
    const struct {
        const char* name;
        int object, hole;
        Obj inHole, above;
        std::optional<HoleEntry> entry;
    } cases[] = {
        {"the robot falls into a big hole", 100008000, 300000000, Obj::Robot, Obj::None, HoleEntry::Falls},
        {"and into a small one", 100008000, 200000000, Obj::Robot, Obj::None, HoleEntry::Falls},
        {"also through a puddle", 100008000, 200700000, Obj::Robot, Obj::None, HoleEntry::Falls},
        {"a frozen puddle carries it", 100008000, 200670000, Obj::None, Obj::Robot, {}},
        {"so does a cube in the hole", 100008000, 325000000, Obj::Metal, Obj::Robot, {}},
        {"and frozen water", 100008000, 300640000, Obj::IceCube, Obj::Robot, {}},
        {"a cube fills a big hole", 100003000, 300000000, Obj::Wood, Obj::None, HoleEntry::Falls},
        {"a mirror, too", 100002400, 300000000, Obj::MirrorNorthToWest, Obj::None, HoleEntry::Falls},
        {"a cube is too big for a small hole", 100006100, 200000000, Obj::None, Obj::IceCube, {}},
    };
    for (const auto& c : cases) {
        const bool isRobot = c.object == 100008000;
        PlayedBoard played(std::to_string(c.object) + " " + std::to_string(c.hole) + (isRobot ? "" : " 100008000"));
        const int start = isRobot ? 1 : 2;
        std::optional<HoleEntry> entry;
        played.rules.OnHoleEntry.Add([&entry](ObjInfo&, HoleEntry how) { entry = how; });
        ASSERT_TRUE(played.Select({start, 0})) << c.name;
        EXPECT_TRUE(played.Tap({start - 1, 0})) << c.name;
        EXPECT_EQ(played.At({start - 1, 0}).InHoleBlockObjType, c.inHole) << c.name;
        EXPECT_EQ(played.At({start - 1, 0}).AboveBlockObjType, c.above) << c.name;
        EXPECT_EQ(played.At({start, 0}).AboveBlockObjType, Obj::None) << c.name;
        EXPECT_EQ(entry, c.entry) << c.name;
        EXPECT_EQ(played.rules.ObjectCanBeSelected(*played.selected), !entry) << c.name;
    }
}

TEST(RulesTest, InWaterWoodFloatsAndTheRestSinks) {
    for (const int cube : {100003000, 100002700, 100002800, 100002300}) {
        PlayedBoard played(std::to_string(cube) + " 300640000 100008000");
        BoardNode& pond = *played.board.GetNode(Cell{1, 0});
        pond.Remove(*pond.holeBlockGO);  // it has melted
        const bool isWood = cube == 100003000;
        HoleEntry entry = HoleEntry::Falls;
        played.rules.OnHoleEntry.Add([&entry](ObjInfo&, HoleEntry how) { entry = how; });
        ASSERT_TRUE(played.Select({2, 0}));
        EXPECT_TRUE(played.Tap({1, 0}));
        EXPECT_EQ(entry, isWood ? HoleEntry::Floats : HoleEntry::Sinks) << cube;
        EXPECT_EQ(pond.stepTypeInfo.AboveBlockObjType, isWood ? Obj::WoodFloat : Obj::None) << cube;
        played.Select({0, 0});
        played.Tap({1, 0});
        EXPECT_EQ(played.board.Robot().isStuckInHole, isWood) << cube;
    }
}

TEST(RulesTest, ThereIsNoRoomForACubeWhereWoodFloats) {
    PlayedBoard played("100003000 300640000 100002500 100008000");
    BoardNode& pond = *played.board.GetNode(Cell{2, 0});
    pond.Remove(*pond.holeBlockGO);
    played.Select({3, 0});
    EXPECT_TRUE(played.Tap({2, 0}));
    ASSERT_TRUE(played.Select({1, 0}));
    EXPECT_FALSE(played.Tap({2, 0}));
}

TEST(RulesTest, HalfAnIceCubeFitsASmallHole) {
    PlayedBoard played("100006100 200000000 100008000");
    played.Select({2, 0});
    played.selected->isAbleToEnterSmallHole = true;
    EXPECT_TRUE(played.Tap({1, 0}));
    EXPECT_FALSE(played.Select({1, 0}));
    played.selected = &played.board.Robot();
    EXPECT_TRUE(played.Tap({2, 0}));
}

TEST(RulesTest, NothingCanBeSelectedOnceTheRobotIsStuck) {
    PlayedBoard played("100003000 100008000 300000000");
    EXPECT_TRUE(played.Select({2, 0}));
    played.Select({1, 0});
    played.Tap({0, 0});
    EXPECT_FALSE(played.Select({2, 0}));
}

TEST(RulesTest, WhatAMagnetPullsCanNotBeSelected) {
    PlayedBoard played("100002700 100008000");
    const ObjInfo first(Obj::MagnetEast), second(Obj::MagnetWest);
    ObjInfo& iron = *played.board.GetNode(Cell{1, 0})->aboveBlockGO;
    for (const ObjInfo* magnet : {&first, &first, &second}) iron.RegisterMagnet(*magnet);
    iron.UnregisterMagnet(first);
    EXPECT_FALSE(played.Select({1, 0}));
    iron.UnregisterMagnet(second);
    EXPECT_TRUE(played.Select({1, 0}));
}

TEST(RulesTest, OnlyTheRobotGoesThroughTheDoor) {
    PlayedBoard played("100004300 100003000 100008000 100004700");
    played.Select({2, 0});
    EXPECT_FALSE(played.Tap({3, 0}));
    played.Select({1, 0});
    EXPECT_TRUE(played.Tap({0, 0}));
    EXPECT_TRUE(played.won);
}

TEST(RulesTest, AGateIsOpenWhileSomethingIsOnItsButton) {
    PlayedBoard played("100003000 100000087 100008000 902008200 100000000");
    EXPECT_FALSE(played.Tap({0, 0}));
    played.Select({4, 0});
    EXPECT_TRUE(played.Tap({3, 0}));
    played.Select({2, 0});
    EXPECT_TRUE(played.Tap({0, 0}));
    played.Select({3, 0});
    EXPECT_TRUE(played.Tap({4, 0}));
    EXPECT_EQ(played.At({1, 0}).AboveBlockObjType, Obj::Gate2);
    EXPECT_EQ(played.At({1, 0}).AbovePassOverObjType, Obj::None);
}

TEST(RulesTest, AGateStaysOpenForWhoHasSteppedIntoItFromItsButton) {
    PlayedBoard played("100008000 100000086 902008100 100000000");
    EXPECT_TRUE(played.Tap({2, 0}));
    EXPECT_TRUE(played.Tap({1, 0}));
    EXPECT_EQ(played.At({1, 0}).AboveBlockObjType, Obj::Robot);
    EXPECT_FALSE(played.rules.CloseGate({1, 0}));
    EXPECT_TRUE(played.Tap({0, 0}));
    EXPECT_TRUE(played.rules.CloseGate({1, 0}));
    EXPECT_FALSE(played.Tap({2, 0}));
}

}  // namespace
}  // namespace grid3d
