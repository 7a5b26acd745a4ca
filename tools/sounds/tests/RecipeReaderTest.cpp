#include "tools/sounds/RecipeReader.h"

#include <sstream>

#include "tools/pictures/ContentError.h"

namespace tools {
namespace {

std::vector<Recipe> Read(const std::string& text) {
    std::istringstream stream(text);
    return ReadRecipes(stream, "ui.sounds");
}

std::vector<Note> Notes(const std::string& notes) { return Read("sound a\nharp: " + notes)[0].parts[0].notes; }

}  // namespace

TEST(RecipeReader, ReadsSettingsAndParts) {
    const auto recipes = Read(
        "# Two sounds\n"
        "sound star   # shines\n"
        "    tempo 120\n"
        "    bar 3\n"
        "    loop 2\n"
        "    volume 50\n"
        "    music box, volume 25, each 1/2, start 2: F#4 G4 |\n"
        "        A4*2\n"
        "    noise, fade 0.2: C5>C6\n"
        "sound pop-2\n"
        "    pop: C4\n");
    ASSERT_EQ(recipes.size(), 2u);
    const Recipe& star = recipes[0];
    EXPECT_EQ(star.name, "star");
    EXPECT_EQ(star.SecondsPerBeat(), .5);
    EXPECT_EQ(star.loopBeats, 6);
    EXPECT_EQ(star.volume, .5);
    ASSERT_EQ(star.parts.size(), 2u);
    EXPECT_EQ(star.parts[0].instrument, "music box");
    EXPECT_EQ(star.parts[0].volume, .25);
    ASSERT_EQ(star.parts[0].notes.size(), 3u);
    EXPECT_EQ(star.parts[0].notes[0].keys, std::vector{66});
    EXPECT_EQ(star.parts[0].notes[2].start, 3);
    EXPECT_EQ(star.parts[0].notes[2].length, 1);
    EXPECT_EQ(star.parts[1].fade, .2);
    EXPECT_EQ(star.parts[1].notes[0].slideTo, 84);
    EXPECT_EQ(recipes[1].name, "pop-2");
}

TEST(RecipeReader, ReadsNotes) {
    const struct {
        std::string text;
        double start, length;  // of the last one
        std::vector<int> keys;
        std::size_t count;
    } cases[] = {
        {"C4", 0, 1, {60}, 1},
        {"- Bb3", 1, 1, {58}, 1},
        {"A4*3/2 A4/4", 1.5, .25, {69}, 2},
        {"C4+E4+G4", 0, 1, {60, 64, 67}, 1},
        {"A3min7", 0, 1, {57, 60, 64, 67}, 1},
        {"kick - snare+hat", 2, 1, {38, 42}, 2},
        {"( C4 D4 )*3 |", 0, 0, {}, 0},
        {"( C4 ( D4 )*2 )*2 E4*2", 6, 2, {64}, 7},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.text);
        if (c.count == 0) {
            EXPECT_THROW(Notes(c.text), ContentError);  // six beats are no bars of four
            continue;
        }
        const auto notes = Notes(c.text);
        ASSERT_EQ(notes.size(), c.count);
        EXPECT_EQ(notes.back().start, c.start);
        EXPECT_EQ(notes.back().length, c.length);
        EXPECT_EQ(notes.back().keys, c.keys);
    }
}

TEST(RecipeReader, TellsWhereAMistakeIs) {
    const struct {
        std::string text, where;
    } cases[] = {
        {"tempo 100", ":1:"},
        {"sound Tap", ":1:"},
        {"sound a\nharp: C4\n\nsound a", ":4:"},
        {"sound a\ntemp 100", ":2: \"temp\""},
        {"sound a\ntempo fast", ":2: \"fast\""},
        {"sound a\ntempo 0", ":2:"},
        {"sound a\nharp, loud 3: C4", ":2: \"loud\""},
        {"sound a\nharp: C4\nC4 H4", ":3: \"H4\""},
        {"sound a\nharp: C4 C4*x", ":2: \"x\""},
        {"sound a\nharp: C4 D4 E4 |", ":2: the bar ends after 3 of its 4 beats"},
        {"sound a\nharp: C4 )*2", ":2:"},
        {"sound a\nharp: ( C4\n D4\n", ":2:"},
        {"\nsound a\ntempo 90\n", ":2: a has no instrument"},
    };
    for (const auto& c : cases) try {
            Read(c.text);
            ADD_FAILURE() << c.text;
        } catch (const ContentError& mistake) {
            EXPECT_NE(std::string(mistake.what()).find("ui.sounds" + c.where), std::string::npos) << mistake.what();
        }
}

}  // namespace tools
