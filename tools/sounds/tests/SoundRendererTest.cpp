#include "tools/sounds/SoundRenderer.h"

#include <sstream>

#include "tools/pictures/ContentError.h"
#include "tools/sounds/RecipeReader.h"

namespace tools {
namespace {

Samples Render(const std::string& recipe) {
    std::istringstream text("sound a\n" + recipe);
    return SoundRenderer(SOUND_FONT).Render(ReadRecipes(text, "ui.sounds")[0], "ui.sounds");
}

double Power(const Samples& sound, std::size_t from, std::size_t count) {
    double sum = 0;
    for (std::size_t i = from; i < from + count; ++i) sum += std::pow(sound[i].left, 2);
    return sum / double(count);
}

int Rises(const Samples& sound, std::size_t from, std::size_t count) {
    int rises = 0;
    for (std::size_t i = from + 1; i < from + count; ++i) rises += sound[i - 1].left < 0 && sound[i].left >= 0;
    return rises;
}

}  // namespace

TEST(SoundRenderer, PlaysNotesInTune) {
    const Samples tone = Render("tone, fade 0.01: A4");
    EXPECT_NEAR(Rises(tone, 4800, 24000), 220, 2);
    const Samples flute = Render("ocarina: A4*2");
    EXPECT_NEAR(Rises(flute, 24000, 24000), 220, 6);
    const Samples slide = Render("tone, fade 0.01: A4>A5");
    EXPECT_NEAR(Rises(slide, 40000, 4800), 84, 4);
}

TEST(SoundRenderer, MusicGoesRoundWithoutASeam) {
    const Samples music = Render("tempo 100\nloop 1\nreverb 30\nstrings, each 4: C4maj");
    ASSERT_EQ(music.size(), 115200u);
    const Samples once = Render("tempo 100\nreverb 30\nstrings, each 4: C4maj");
    EXPECT_GT(Power(music, 0, 2400), 10 * Power(once, 0, 2400));  // the end rings on over the beginning

    float largest = 0;
    for (std::size_t i = 1; i < music.size(); ++i)
        largest = std::max(largest, std::abs(music[i].left - music[i - 1].left));
    EXPECT_LT(std::abs(music.front().left - music.back().left), largest);
}

TEST(SoundRenderer, SoundsAreGentleAndOfOneLoudness) {
    for (const char* recipe :
         {"marimba: C5", "noise, volume 5: C6", "drums: kick+snare+crash", "tone, volume 300: A4"}) {
        SCOPED_TRACE(recipe);
        float peak = 0;
        const Samples sound = Render(recipe);
        for (const auto& frame : sound) peak = std::max(peak, std::abs(frame.left));
        EXPECT_LE(peak, .7001f);
        EXPECT_GT(Power(sound, 0, std::min<std::size_t>(sound.size(), 9600)), .001);
    }
}

TEST(SoundRenderer, CutsWithoutAClick) {
    const Samples sound = Render("cut 0.2\ntubular bells: C5");
    EXPECT_EQ(sound.size(), 9600u);
    EXPECT_LT(std::abs(sound.back().left), 1e-4);
    EXPECT_GT(std::abs(sound.front().left), 0);  // begins at once
}

TEST(SoundRenderer, LeavesOutWhatIsTooLowToBeHeard) {
    const Samples pad = Render("warm pad: C4*4");
    double rumble = 0;
    constexpr std::size_t block = 4800;
    for (std::size_t at = 0; at + block <= pad.size(); at += block) {
        double sum = 0;
        for (std::size_t i = at; i < at + block; ++i) sum += pad[i].left;
        rumble += std::pow(sum / block, 2) * block;
    }
    EXPECT_LT(rumble, .01 * Power(pad, 0, pad.size()) * double(pad.size()));
}

TEST(SoundRenderer, TellsWhatAnInstrumentCannotDo) {
    const struct {
        std::string part, sentence;
    } cases[] = {
        {"harpp: C4", "there is no instrument \"harpp\" but drums, tone, noise, bubble, pop, Yamaha Grand Piano, "},
        {"harp: C4>C5", "only tone, noise, bubble and pop can slide, swell and fade"},
        {"harp: -*3", "a is silent"},
    };
    for (const auto& c : cases) try {
            Render("tempo 90\n" + c.part);
            ADD_FAILURE() << c.part;
        } catch (const ContentError& mistake) {
            EXPECT_NE(std::string(mistake.what()).find(": " + c.sentence), std::string::npos) << mistake.what();
        }
}

}  // namespace tools
