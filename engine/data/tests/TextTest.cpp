#include "engine/data/Text.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(TextTest, ChangesLatinLettersOnly) {
    EXPECT_EQ(LowerCase("Duck ÄZ9 שלום"), "duck Äz9 שלום");
    EXPECT_EQ(UpperCase("duck äz9"), "DUCK äZ9");
}

TEST(TextTest, CutsTextsToTheirPieces) {
    EXPECT_EQ(Trim(" \t two words\r\n"), "two words");
    EXPECT_EQ(Trim(" \n"), "");
    EXPECT_EQ(Split("a,,b,", ','), (std::vector<std::string>{"a", "", "b", ""}));
    EXPECT_EQ(Split("", ','), std::vector<std::string>{""});
}

TEST(TextTest, ReplacesEveryPlace) {
    EXPECT_EQ(ReplaceAll("a, b, c", ", ", ""), "abc");
    EXPECT_EQ(ReplaceAll("aa", "a", "aa"), "aaaa");  // not what it has just written
}

TEST(TextTest, KnowsLettersOfSeveralBytes) {
    EXPECT_EQ(CountLetters("Noa נועה 🦆"), 10);
    EXPECT_EQ(SplitLetters("aש🦆"), (std::vector<std::string>{"a", "ש", "🦆"}));
    EXPECT_TRUE(SplitLetters("").empty());
}

TEST(TextTest, WritesBytesAsHexadecimalDigits) { EXPECT_EQ(ToHex({"\x00\x7f\xa0", 3}), "007fa0"); }

}  // namespace
}  // namespace engine
