#include <algorithm>
#include <set>

#include "games/coding/program/CodeItemCraftingData.h"
#include "games/coding/program/CodePiece.h"

namespace Tinkerpaw {
namespace {

CodePiece Piece(const std::string& name) { return CodePiece::Find(name).value(); }

TEST(ProgramTest, PiecesGiveTheirNamesToTheText) {
    for (const auto& [piece, name] : std::map<std::string, std::string>{{"right", "right"},
                                                                        {"3 times", "3 times"},
                                                                        {"t times", "times"},
                                                                        {"forward", "forward."},
                                                                        {"forward 2", "forward.2"},
                                                                        {"laser 1", "lasers[1]."},
                                                                        {"each laser", "lasers"},
                                                                        {"indent", "    "},
                                                                        {"1", "1"}})
        EXPECT_EQ(Piece(piece).Name(), name) << piece;
    for (const char* nothing : {"", "jump", "3 rights", "times 3", "laser one", "-1 times", "99999999999 times"})
        EXPECT_FALSE(CodePiece::Find(nothing)) << nothing;
}

TEST(ProgramTest, EveryLineEndsTheTextWithItsOwnEnd) {
    EXPECT_EQ(ProgramText({{Piece("3 times")}, {Piece("indent"), Piece("right")}, {}}), "_3 times\n_    _right\n\n");
}

TEST(ProgramTest, NumbersAndSignsDoNotChangeWhatAWordIs) {
    for (const auto& [word, clean] : std::map<std::string, std::string>{
             {"forward.2", "forward"}, {"t +=", "t"}, {"3 times", "times"}, {"for lasers", "for lasers"}, {"    ", ""}})
        EXPECT_EQ(CleanWord(word), clean);
}

TEST(ProgramTest, EveryPieceButIndentationHasItsCategory) {
    std::set<std::string_view> names;
    for (const CodeItemData& item : AllCodeItems()) {
        EXPECT_TRUE(names.insert(item.name).second) << item.name;
        const CodeItemCraftingData* category = CategoryOf(CodePiece{.myItem = &item}.Name());
        ASSERT_EQ(category != nullptr, item.name != "indent") << item.name;
        if (category) EXPECT_TRUE(std::ranges::count(category->myDataTypes, item.name)) << item.name;
    }
}

TEST(ProgramTest, GrammarSaysWhatMayFollow) {
    const auto why = [](const char* first, const char* second) {
        const std::string word = *second ? CleanWord(Piece(second).Name()) : "";
        return std::string(CategoryOf(Piece(first).Name())->WhyNotAfter(word));
    };
    EXPECT_EQ(why("right", ""), "");
    EXPECT_EQ(why("right", "up"), "Coding.Error.NothingMayFollow");
    EXPECT_EQ(why("while", "forward"), "");
    EXPECT_EQ(why("while", "3 times"), "Coding.Error.WhileWhere");
    EXPECT_EQ(why("turtle", "turn right"), "");
    EXPECT_EQ(why("turtle", "turtle"), "Coding.Error.HelperWhat");
    EXPECT_EQ(why("laser 0", "off"), "");
    EXPECT_EQ(why("laser 0", "left"), "Coding.Error.LaserOnOrOff");
    EXPECT_EQ(why("laser 0", ""), "Coding.Error.DoNotFit");
}

}  // namespace
}  // namespace Tinkerpaw
