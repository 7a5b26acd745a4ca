#include <algorithm>
#include <set>

#include "games/coding/program/CodeItemCraftingData.h"
#include "games/coding/program/tests/Piece.h"

namespace Tinkerpaw {
namespace {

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

TEST(ProgramTest, GrammarSaysWhatIsWrongWithALine) {
    const std::vector<std::pair<std::vector<std::string>, std::string>> lines{
        {{"right"}, ""},
        {{"right", "up"}, "ErrorTxt.NothingMayFollow"},
        {{"3 times", "right"}, "ErrorTxt.NothingMayFollow"},
        {{"while", "forward"}, ""},
        {{"while", "turtle", "up"}, ""},
        {{"while"}, "ErrorTxt.WhileWhere"},
        {{"while", "3 times"}, "ErrorTxt.WhileWhere"},
        {{"turtle", "turn right"}, ""},
        {{"while", "turtle"}, "ErrorTxt.HelperWhat"},
        {{"bin", "turtle"}, "ErrorTxt.HelperWhat"},
        {{"laser 0", "off"}, ""},
        {{"laser 0"}, "ErrorTxt.LaserOnOrOff"},
        {{"each laser", "left"}, "ErrorTxt.LaserOnOrOff"},
        {{"t +", "1"}, ""},
        {{"t +", "up"}, "ErrorTxt.WhichNumber"},
        {{"t +", "1", "1"}, "ErrorTxt.NothingMayFollow"},
        {{"off"}, "ErrorTxt.CannotBegin"},
        {{}, "ErrorTxt.NoCommand"},
        {{"right", "indent"}, "ErrorTxt.NothingMayFollow"},
    };
    for (const auto& [pieces, why] : lines) {
        std::vector<std::string> words;
        for (const std::string& piece : pieces) words.push_back(Piece(piece).Name());
        EXPECT_EQ(WhyNotCraftable(words), why) << testing::PrintToString(pieces);
    }
}

}  // namespace
}  // namespace Tinkerpaw
