#include "engine/sound/SoundFeed.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/sound/SoundSource.h"
#include "engine/sound/tests/Listening.h"

namespace engine {

TEST(SoundFeed, GoesOnWhereItBrokeOff) {
    SoundMixer mixer;
    SoundSource source(mixer);
    const auto feed = std::make_shared<SoundFeed>(SoundMixer::rate);
    source.SetClip(std::make_shared<SoundClip>(feed));
    source.Play();
    const Frames tone = Sine(9600, 100);
    feed->Append({tone.begin(), tone.begin() + 4800});
    const Frames first = Listen(mixer, 9600);
    EXPECT_DOUBLE_EQ(feed->Played(), .1);
    EXPECT_EQ(feed->Waiting(), 0);
    EXPECT_EQ(first[2400], tone[2400]);
    EXPECT_EQ(first[7200].left, 0);

    feed->Append({tone.begin() + 4800, tone.end()});
    const Frames second = Listen(mixer, 4800);
    float largestDifference = 0;
    for (std::size_t i = 200; i < 4600; ++i)  // it begins within a few frames
        largestDifference = std::max(largestDifference, std::abs(second[i].left - tone[4800 + i - 3].left));
    EXPECT_LT(largestDifference, .12f);
    EXPECT_TRUE(source.IsPlaying());
}

TEST(SoundFeed, IsFilledWhileItPlays) {
    SoundMixer mixer;
    SoundSource source(mixer);
    const auto feed = std::make_shared<SoundFeed>(44100);
    source.SetClip(std::make_shared<SoundClip>(feed));
    source.Play();
    std::atomic<bool> isFull = false;
    std::thread device([&] {
        while (!isFull || feed->Waiting() > 0) Listen(mixer, 256);
    });
    for (int i = 0; i < 2000; ++i) feed->Append(Sine(441, 50));
    isFull = true;
    device.join();
    EXPECT_DOUBLE_EQ(feed->Played(), 20);
}

}  // namespace engine
