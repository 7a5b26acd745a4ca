#include "engine/draw/TextLayout.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/draw/Fonts.h"

namespace engine {
namespace {

constexpr float kEndless = std::numeric_limits<float>::infinity();

class TextLayoutTest : public testing::Test {
protected:
    static void SetUpTestSuite() { fonts = std::make_unique<Fonts>(SOURCE_FOLDER "/content/fonts"); }
    static void TearDownTestSuite() { fonts.reset(); }

    static inline std::unique_ptr<Fonts> fonts;
    TextLayout layout{*fonts};
};

TEST_F(TextLayoutTest, AlignsByWritingDirection) {
    const struct {
        const char* text;
        TextAlign align;
        TextDirection direction;
        bool atRight;
    } cases[] = {
        {"abc", TextAlign::Start, TextDirection::FromText, false},
        {"abc", TextAlign::End, TextDirection::FromText, true},
        {"אבג", TextAlign::Start, TextDirection::FromText, true},
        {"אבג", TextAlign::End, TextDirection::FromText, false},
        {"123", TextAlign::Start, TextDirection::RightToLeft, true},
        {"אבג", TextAlign::Start, TextDirection::LeftToRight, false},
    };
    for (const bool wrap : {true, false}) {
        for (const auto& [text, align, direction, atRight] : cases) {
            layout.Set(text, {.align = align, .direction = direction, .wrap = wrap}, {100, 0, 400, 100});
            const Rect letters = layout.Selection(0, layout.Plain().size())[0];
            EXPECT_NEAR(atRight ? letters.Right() : letters.x, atRight ? 500 : 100, 0.1f) << text << ", wrap " << wrap;
        }
    }
}

TEST_F(TextLayoutTest, LinesAreAboutEquallyLong) {
    const std::string text = "You and your guest are both ready now, aren't you?";
    const TextStyle style{.align = TextAlign::Center};
    const float whole = (layout.Set(text, style, {0, 0, kEndless, 100}), layout.Size().x);
    const Rect box{100, 0, whole * 0.9f, 200};
    layout.Set(text, style, box);
    ASSERT_EQ(layout.LineCount(), 2);
    const std::vector<Rect> lines = layout.Selection(0, text.size());
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_NEAR(lines[0].width, lines[1].width, whole * 0.2f);
    for (const Rect& line : lines) EXPECT_NEAR(line.Center().x, box.Center().x, whole * 0.02f);
}

TEST_F(TextLayoutTest, EnglishPhraseInHebrewStaysOnOneLine) {
    const std::string text = "היה היה פעם זה once upon a time. כך מתחילים הרבה סיפורים.", phrase = "once upon a time";
    const float whole = (layout.Set(text, {}, {0, 0, kEndless, 100}), layout.Size().x);
    for (const float part : {0.4f, 0.45f, 0.5f, 0.55f, 0.6f, 0.7f}) {
        layout.Set(text, {}, {0, 0, whole * part, 300});
        const std::size_t begin = text.find(phrase);
        EXPECT_EQ(layout.Selection(begin, begin + phrase.size()).size(), 1u) << part;
    }
}

/// Hebrew runs to the left, the number in it to the right: the screen shows "דג 123 בא".
TEST_F(TextLayoutTest, CaretsFollowBothDirections) {
    const std::string text = "אב 123 גד";
    layout.Set(text, {.markup = false}, {0, 0, 600, 60});
    std::vector<float> carets;
    for (const std::size_t index : {0, 2, 4, 5, 8, 9, 11, 13}) carets.push_back(layout.Caret(index).x);
    EXPECT_TRUE(std::is_sorted(carets.rbegin(), carets.rend())) << testing::PrintToString(carets);
    EXPECT_NEAR(carets.front(), 600, 0.1f);
    EXPECT_NEAR(carets.back(), 600 - layout.Size().x, 0.1f);
    EXPECT_LT(layout.Caret(6).x, layout.Caret(7).x);

    // A touch on a letter's near half finds the place before it.
    const std::pair<std::size_t, float> touches[] = {{0, -3.f}, {2, -3.f}, {6, 3.f}, {7, 3.f}, {9, -3.f}, {11, -3.f}};
    for (const auto& [index, onward] : touches) {
        const Rect caret = layout.Caret(index);
        EXPECT_EQ(layout.IndexAt({caret.x + onward, caret.Center().y}), index);
    }
    EXPECT_EQ(layout.IndexAt({-50, 30}), text.size());
    EXPECT_EQ(layout.IndexAt({650, 30}), 0u);
}

TEST_F(TextLayoutTest, SelectionCoversEachPieceOnTheScreen) {
    layout.Set("אב 12 גד", {.markup = false}, {0, 0, 600, 60});
    EXPECT_EQ(layout.Selection(0, 4).size(), 1u);
    EXPECT_TRUE(layout.Selection(3, 3).empty());

    // "ב" and "1" are chosen with the space between them; "2" lies between their pictures.
    const std::vector<Rect> pieces = layout.Selection(2, 6);
    ASSERT_GE(pieces.size(), 2u);
    const float middleOfTwo = layout.Caret(6).x + 5;
    for (const Rect& piece : pieces) EXPECT_FALSE(piece.Contains({middleOfTwo, piece.Center().y}));

    layout.Set("one\ntwo\nthree", {.markup = false}, {0, 0, 600, 200});
    const std::vector<Rect> lines = layout.Selection(2, 9);
    ASSERT_EQ(lines.size(), 3u);
    EXPECT_GT(lines[0].y, lines[1].y);
}

TEST_F(TextLayoutTest, ShrinksToFit) {
    const std::string text = "Wonderful caterpillars wander through the garden";
    layout.Set(text, {.size = 60, .smallestSize = 10}, {0, 0, 200, 100});
    EXPECT_LE(layout.Size().x, 200.1f);
    EXPECT_LE(layout.Size().y, 100.1f);
    EXPECT_GT(layout.Size().y, 60);  // no smaller than it must be
    for (const char* word : {"Wonderful", "caterpillars", "through"}) {
        const std::size_t begin = text.find(word);
        EXPECT_EQ(layout.Selection(begin, begin + std::string_view(word).size()).size(), 1u) << word << " is broken";
    }

    layout.Set("Short", {.size = 60, .smallestSize = 10}, {0, 0, 200, 100});
    const float shrinkable = layout.Size().x;
    layout.Set("Short", {.size = 60}, {0, 0, 200, 100});
    EXPECT_EQ(shrinkable, layout.Size().x);
}

TEST_F(TextLayoutTest, EllipsisKeepsTheTextInItsBox) {
    const std::string text = "This is far too long for such a small box, whatever one does with it";
    layout.Set(text, {.size = 30, .ellipsis = true}, {0, 0, 200, 80});
    EXPECT_EQ(layout.LineCount(), 2);
    layout.Set(text, {.size = 30, .wrap = false, .ellipsis = true}, {0, 0, 200, 80});
    EXPECT_EQ(layout.LineCount(), 1);
    EXPECT_LE(layout.Size().x, 200.1f);
}

TEST_F(TextLayoutTest, DoesNotWrapInABoxMadeToMeasure) {
    for (const char* text : {"Play again", "לשחק שוב", "العب مرة أخرى", "<b>7</b> + <size=70%>5 = 12</size>"}) {
        for (const float size : {17.f, 23.5f, 40.f}) {
            layout.Set(text, {.size = size}, {0, 0, 10, 10});
            const Vec2 measured = layout.SizeWithin(kEndless);
            layout.Set(text, {.size = size, .align = TextAlign::Center}, {3.3f, 0, measured.x, measured.y});
            EXPECT_EQ(layout.LineCount(), 1) << text;
            EXPECT_NEAR(layout.Size().x, measured.x, 0.1f) << text;
        }
    }
}

TEST_F(TextLayoutTest, FindsLinksUnderAFinger) {
    layout.Set("Read <link=\"terms\">the terms</link> first", {}, {0, 0, 600, 60});
    const std::size_t link = layout.Plain().find("terms");
    const Rect inside = layout.Caret(link), outside = layout.Caret(1);
    EXPECT_EQ(layout.LinkAt({inside.x + 3, inside.Center().y}), "terms");
    EXPECT_EQ(layout.LinkAt({outside.x + 3, outside.Center().y}), "");
    EXPECT_EQ(layout.LinkAt({inside.x, -200}), "");
}

TEST_F(TextLayoutTest, CountsWhatAReaderCallsLetters) {
    const std::pair<const char*, int> cases[] = {{"", 0}, {"abc", 3}, {"<b>שָׁ</b>ל", 2}, {"e\u0301 \xff", 3}};
    for (const auto& [text, letters] : cases) {
        layout.Set(text, {}, {0, 0, 600, 60});
        EXPECT_EQ(layout.LetterCount(), letters) << text;
    }
}

TEST_F(TextLayoutTest, EmptyFieldHasACaret) {
    layout.Set("", {.size = 40, .markup = false}, {0, 0, 600, 60});
    EXPECT_GT(layout.Caret(0).height, 30);
    EXPECT_EQ(layout.IndexAt({300, 30}), 0u);
}

TEST_F(TextLayoutTest, AMachineLendsTheLettersThatAreMissing) {
    const auto width = [this](const char* text) {
        layout.Set(text, {}, {0, 0, kEndless, 100});
        return layout.Size().x;
    };
    EXPECT_LT(width("ιιιι"), width("ΨΨΨΨ") / 1.5f) << "signs for missing letters are equally wide";
}

TEST(Fonts, FolderWithoutFontsIsNamed) {
    Fonts fonts("/nowhere/fonts");
    TextLayout layout(fonts);
    try {
        layout.Set("text", {}, {0, 0, 100, 100});
        FAIL() << "no fonts, and nobody was told";
    } catch (const std::runtime_error& error) {
        EXPECT_STREQ(error.what(), "There are no fonts in /nowhere/fonts.");
    }
}

}  // namespace
}  // namespace engine
