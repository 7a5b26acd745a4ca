#include "tools/recordings/Song.h"

#include <gtest/gtest.h>

namespace tools {
namespace {

/// Silence with a click in the middle of each syllable.
Spoken Clicks(std::vector<Spoken::Word> words, double seconds) {
    Spoken spoken{Samples(std::size_t(FrameAt(seconds))), std::move(words)};
    for (const Spoken::Word& word : spoken.words)
        for (const double syllable : word.syllables) spoken.sound[std::size_t(FrameAt(syllable + 0.05))] = {1, 1};
    return spoken;
}

TEST(SongLineTest, SingsTheSyllablesWithStarsInTime) {
    const SongLine line("Hel*lo, little *duck, *every*thing");
    EXPECT_EQ(line.Words(), "Hello, little duck, everything");
    const Spoken voice = Clicks({{{0.2, 0.4}}, {{0.6, 0.7}}, {{0.9}}, {{1.1, 1.3, 1.5}}}, 2);
    Samples song(std::size_t(FrameAt(8)));
    line.Chant(voice, 2, 0.5, song);
    std::vector<int> heard;  // hundredths of a second
    for (std::size_t i = 0; i < song.size(); ++i)
        if (song[i].left > 0.5f) heard.push_back(int(std::lround(double(i) / sampleRate * 100)));
    EXPECT_EQ(heard, (std::vector{185, 205, 225, 235, 305, 405, 425, 445}));
}

}  // namespace
}  // namespace tools
