#include <gtest/gtest.h>

#include "games/escaperoom/story/Guide.h"

namespace EscapeRoom {
namespace {

/// Two pears, three plums; a touch on the box doubles the pears.
bool IsRight(const std::string& sum) {
    Playthrough play(ReadAdventure(
        "adventure Test here\nwall here 1 North\nthing box\nstate shut box 0 0 9 9\nstate open box 0 0 9 9\n"
        "thing pears\nnumber 2\nthing plums\nnumber 3\ntouch box : multiply pears 2\nsum " +
        sum + " : box open\n"));
    play.Touch(0);
    return play.StateOf(0) == "open";
}

TEST(MathQuest, IsReadFromLeftToRight) {
    for (const char* sum : {"pears + plums = 7", "1 + pears x plums = 15", "pears / 8 = 0.5", "plums - pears < 0",
                            "10 - pears = plums + 3", "1 < plums < pears", "7 > pears + 2"})
        EXPECT_TRUE(IsRight(sum)) << sum;
    for (const char* sum : {"pears + plums = 8", "pears plums = 7", "+ pears = 4", "pears + = 4", "pears",
                            "pears =", "plums < 3", "5 < plums < 4", "plums / 0 = 3"})
        EXPECT_FALSE(IsRight(sum)) << sum;
}

/// The child chooses the sign, and with it what the sum is.
TEST(MathQuest, ASumCountsOnlyInItsState) {
    Playthrough play(
        ReadAdventure("adventure Test here\nwall here 1 North\nthing sign\nstate plus plus 0 0 9 9\n"
                      "state minus minus 0 0 9 9\nthing pears\nstate there pears 0 0 9 9\nnumber 2\nitem prize\n"
                      "touch sign : next sign\ntouch pears : add pears 1\n"
                      "sum sign=plus pears + 4 = 7 : finish\nsum sign=minus 7 - pears = 4 : take prize\n"
                      "step here bag/prize=held\n"));
    const int sign = 0, pears = 1;
    EXPECT_EQ(Guide(play).Next()->thing, sign);
    play.Touch(sign);
    EXPECT_EQ(Guide(play).Next()->thing, pears);
    play.Touch(pears);
    EXPECT_EQ(play.Carried().size(), 1u);
    EXPECT_FALSE(play.Finished());
    play.Touch(sign);
    EXPECT_TRUE(play.Finished());
}

TEST(MathQuest, NumbersAreShownAsAChildReadsThem) {
    for (const auto& [number, text] : {std::pair{3.f, "3"}, {2.5f, "2.50"}, {2.004f, "2"}, {-4.f, "-4"}, {0.f, "0"}})
        EXPECT_EQ(NumberText(number), text);
}

}  // namespace
}  // namespace EscapeRoom
