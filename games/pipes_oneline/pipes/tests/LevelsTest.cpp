#include <gtest/gtest.h>

#include "foundation/tests/TestApp.h"
#include "games/pipes_oneline/pipes/DataManager.h"
#include "games/pipes_oneline/pipes/levels/Board.h"
#include "games/pipes_oneline/pipes/levels/Likeness.h"

namespace Pipes {
namespace {

Board Read(const std::string& text) { return Board(ReadLevels(text)->front()); }

TEST(PipesLevelTest, APieceTurnsClockwise) {
    EXPECT_EQ(Turned(side::left | side::right, 1), side::top | side::bottom);
    int elbow = side::left | side::top;
    for (const int next :
         {side::top | side::right, side::right | side::bottom, side::bottom | side::left, side::left | side::top})
        EXPECT_EQ(elbow = Turned(elbow, 1), next);
}

TEST(PipesLevelTest, WaterRunsThroughFacingSidesOnly) {
    Board board = Read("s4 51 x1");
    EXPECT_FALSE(board.IsSolved());
    EXPECT_EQ(board.Flow(0).size(), 1u);
    board.Turn(1);
    EXPECT_TRUE(board.IsSolved());
    // Beyond the end of a row isn't the beginning of the next.
    EXPECT_FALSE(Read("50 s4\nx1 50").IsSolved());
    EXPECT_FALSE(Read("s4 50 x1\nt4 A0 y1").IsSolved());  // one way of two
}

TEST(PipesLevelTest, ABrokenLevelIsNotRead) {
    for (const char* text :
         {"s4 50", "s4 5 x1", "s4 54 x1", "s4 50 x1\n..", "s5 50 x1", "s4 s4 x1", "s4 G0 x1", "s4 50 x1\n\nnothing"})
        EXPECT_FALSE(ReadLevels(text)) << text;
}

TEST(PipesLevelTest, EveryLevelIsSolvedByItsTurnsAndNoTwoOfAMissionAreAlike) {
    foundation::TestApp app;
    for (int mission = 1; mission <= kMissions; ++mission) {
        const auto text =
            app.files.Read(app.folders.content / ("Data/Pipes/Mission_" + std::to_string(mission) + ".txt"));
        ASSERT_TRUE(text);
        const auto levels = ReadLevels(*text);
        ASSERT_TRUE(levels);
        ASSERT_EQ(levels->size(), std::size_t(kLevels));
        std::map<std::vector<int>, int> known;
        for (int number = 1; number <= kLevels; ++number) {
            const Level& level = (*levels)[std::size_t(number) - 1];
            Board board(level);
            EXPECT_FALSE(board.IsSolved());
            int taps = 0;
            for (int cell = 0; cell < int(level.cells.size()); ++cell)
                for (int turn = 0; turn < level.cells[std::size_t(cell)].quarters; ++turn, ++taps) {
                    ASSERT_TRUE(board.MayTurn(cell));
                    board.Turn(cell);
                }
            EXPECT_TRUE(board.IsSolved()) << mission << '-' << number;
            if (number == 1) EXPECT_LE(taps, 3);
            for (const Path& path : level.paths) EXPECT_NE(path.source, int(level.cells.size()) - 1);
            const auto [twin, isNew] = known.try_emplace(LikenessOf(level), number);
            EXPECT_TRUE(isNew) << mission << '-' << number << " is like " << twin->second;
        }
    }
}

}  // namespace
}  // namespace Pipes
