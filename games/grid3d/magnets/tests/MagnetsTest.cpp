#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "games/grid3d/flow/PlayedGrid.h"

namespace grid3d {
namespace {

int ColumnOf(PlayedGrid& played, ObjType type) {
    const auto found = std::ranges::find(played.grid.board.Objects(), type, &ObjInfo::objType);
    return CellAt(found->mover.position).x;
}

TEST(MagnetsTest, HowFarAMagnetReaches) {
    const struct {
        const char* name;
        std::string board;  // begins with a magnet that pulls to the left or to the right
        int strength;
        ObjType cube;
        int distance;
    } cases[] = {
        {"too weak for iron", "100005200 100000000 100002700", 1, ObjType::Iron, 2},
        {"strong enough", "100005200 100000000 100002700", 2, ObjType::Iron, 1},
        {"too far", "100005200 100000000 100000000 100002700", 2, ObjType::Iron, 3},
        {"stronger", "100005200 100000000 100000000 100002700", 3, ObjType::Iron, 1},
        {"aluminium is light", "100005200 100000000 100002800", 1, ObjType::Aluminum, 1},
        {"gold feels nothing", "100005200 100000000 100002900", 3, ObjType::Gold, 2},
        {"gold is in the way", "100005200 100002900 100000000 100002700", 3, ObjType::Iron, 3},
        {"a button isn't", "100005200 100000086 100002700", 2, ObjType::Iron, 1},
        {"it falls on its way", "100005200 100000000 300000000 100002700", 3, ObjType::Iron, 2},
        {"a closed gate stops it", "100005200 902008100 100000000 100002700", 3, ObjType::Iron, 2},
        {"pushed from behind", "100005400 100002700 100000000 100000000 100000000", 2, ObjType::Iron, 2},
        {"as far as there is room", "100005400 100002700 100000000 100001000", 3, ObjType::Iron, 2},
    };
    for (const auto& c : cases) {
        PlayedGrid played("100008000 " + c.board);
        const int magnet = ColumnOf(played, ObjType::Magnet);
        ASSERT_TRUE(played.Select({magnet, 0}));
        played.SetStrength(c.strength);
        EXPECT_EQ(magnet - ColumnOf(played, c.cube), c.distance) << c.name;
    }
}

TEST(MagnetsTest, EachStrengthHasItsSound) {
    PlayedGrid played("100008000 100005200 100000000 100002700");
    std::vector<GlimmerSound> heard;
    played.grid.notifications.OnSound.Add([&](GlimmerSound sound) { heard.push_back(sound); });
    ASSERT_TRUE(played.Select({2, 0}));
    for (const int strength : {2, 2, 3, 1}) played.SetStrength(strength);
    EXPECT_EQ(heard, (std::vector{GlimmerSound::Magnet2, GlimmerSound::Magnet3, GlimmerSound::Magnet1}));
}

TEST(MagnetsTest, ACubeThatIsHeldGoesOnWhenItsGateOpens) {
    PlayedGrid played(
        "100005200 100000000 902008100 100002700\n"
        "100008000 100000000 100000086 100001000");
    played.Select({3, 1});
    played.SetStrength(3);
    EXPECT_EQ(ColumnOf(played, ObjType::Iron), 0);
    played.Select({3, 0});
    played.Tap({1, 0});
    EXPECT_EQ(ColumnOf(played, ObjType::Iron), 2);
}

TEST(MagnetsTest, OfTwoMagnetsTheFirstKeepsTheCube) {
    PlayedGrid played("100005200 100000000 100002700 100000000 100005400 100008000");
    played.Select({5, 0});
    played.SetStrength(3);
    EXPECT_EQ(ColumnOf(played, ObjType::Iron), 4);
    played.Select({1, 0});
    played.SetStrength(3);
    EXPECT_EQ(ColumnOf(played, ObjType::Iron), 4);
    played.Select({5, 0});
    played.SetStrength(1);
    EXPECT_EQ(ColumnOf(played, ObjType::Iron), 2);
}

TEST(MagnetsTest, AMagnetTakesACubeOutOfAHand) {
    PlayedGrid played(
        "100001000 100000000 100002800\n"
        "100005200 100000000 100000000\n"
        "100008000 100000000 100000000");
    ASSERT_TRUE(played.Select({0, 2}));
    played.grid.HandlePress({0, 0});
    played.Settle();
    EXPECT_EQ(played.At({1, 1}).aboveBlockGO->objType, ObjType::Aluminum);
    EXPECT_EQ(played.grid.selection.Selected(), nullptr);
    EXPECT_FALSE(played.Select({1, 1}));
}

TEST(MagnetsTest, AMagnetIsHeardWhileItHoldsACubeAndLouderWhileThatMoves) {
    PlayedGrid played("100005200 100000000 100002700 100008000");
    const auto heard = [&played] {
        std::vector<std::string_view> sounds;
        played.grid.Hear(sounds);
        return sounds;
    };
    using Sounds = std::vector<std::string_view>;
    EXPECT_EQ(heard(), Sounds{});
    played.Select({3, 0});
    played.grid.Find<MagnetManager>()->SetStrength(*played.grid.selection.Selected(), 2);
    played.Wait(0.1);
    EXPECT_EQ(heard(), (Sounds{"thinking-magnet", "pull"}));
    played.Settle();
    EXPECT_EQ(heard(), Sounds{"thinking-magnet"});
}

TEST(MagnetsTest, AMagnetThatIsTurnedLetsGoAndTakesWhatItLooksAtNow) {
    PlayedGrid played(
        "100005200 100000000 100002800\n"
        "100000000 100000000 100000000\n"
        "100002800 100000000 100008000");
    const ObjInfo& magnet = *played.At({2, 2}).aboveBlockGO;
    const float eastwards = magnet.mover.turn;
    EXPECT_FALSE(played.Select({1, 2}));
    ASSERT_TRUE(played.grid.Find<MagnetManager>()->Turn(magnet));
    played.Settle();
    EXPECT_EQ(played.At({2, 2}).stepTypeInfo.AboveBlockObjType, GSDT_Obj::MagnetSouth);
    EXPECT_EQ(played.At({2, 1}).stepTypeInfo.AboveBlockObjType, GSDT_Obj::Aluminum);
    EXPECT_TRUE(played.Select({1, 2}));
    played.grid.HandlePress({0, 1});
    EXPECT_FALSE(played.grid.Find<MagnetManager>()->Turn(magnet)) << "something walks";
    played.Settle();
    for (int turn = 0; turn < 3; ++turn) EXPECT_TRUE(played.grid.Find<MagnetManager>()->Turn(magnet));
    played.Settle();
    EXPECT_EQ(played.At({2, 2}).stepTypeInfo.AboveBlockObjType, GSDT_Obj::MagnetEast);
    EXPECT_NEAR(std::remainder(magnet.mover.turn - eastwards, 360), 0, 0.01);
}

TEST(MagnetsTest, AMagnetStaysWhereItIs) {
    PlayedGrid played("100005200 100000000 100008000");
    ASSERT_TRUE(played.Select({2, 0}));
    EXPECT_FALSE(played.Tap({1, 0}));
    EXPECT_EQ(ColumnOf(played, ObjType::Magnet), 2);
}

}  // namespace
}  // namespace grid3d
