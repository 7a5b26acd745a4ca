#include "engine/sound/SoundSource.h"

#include <algorithm>
#include <limits>

#include "engine/sound/tests/Listening.h"

namespace engine {
namespace {

/// The first frame that sounds and the one after the last.
std::pair<std::size_t, std::size_t> Sounding(const Frames& heard) {
    const auto sounds = [](const SoundFrame& frame) { return std::abs(frame.left) > .01f; };
    const auto first = std::ranges::find_if(heard, sounds);
    const auto last = std::find_if(heard.rbegin(), heard.rend(), sounds);
    return {first - heard.begin(), heard.rend() - last};
}

float LargestStep(const Frames& heard) {
    float largest = 0;
    for (std::size_t i = 1; i < heard.size(); ++i)
        largest = std::max(largest, std::abs(heard[i].left - heard[i - 1].left));
    return largest;
}

}  // namespace

TEST(SoundSource, PitchChangesLengthAndDirection) {
    Frames rising(1000);
    for (std::size_t i = 0; i < rising.size(); ++i) rising[i].left = .1f + float(i) * .0005f;
    const struct {
        float pitch;
        std::size_t length;
        bool backwards;
    } cases[] = {{1, 1000, false}, {2, 500, false}, {.5f, 2000, false}, {-1, 1000, true}, {-2, 500, true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.pitch);
        SoundMixer mixer;
        SoundSource source(mixer);
        source.SetClip(Clip(rising));
        source.SetPitch(c.pitch);
        source.Play();
        const Frames heard = Listen(mixer, 3000);
        EXPECT_NEAR(double(Sounding(heard).second), double(c.length), 3);
        EXPECT_EQ(heard[c.length / 2].left > heard[c.length * 3 / 4].left, c.backwards);
        EXPECT_FALSE(source.IsPlaying());
    }
}

TEST(SoundSource, StandsStillAtPitchZero) {
    SoundMixer mixer;
    SoundSource source(mixer);
    source.SetClip(Tone(9600));
    source.Play();
    Listen(mixer, 4800);
    for (const float pitch : {0.f, std::numeric_limits<float>::quiet_NaN()}) {
        source.SetPitch(pitch);
        Listen(mixer, 48000);
        EXPECT_DOUBLE_EQ(source.Position(), .1);
        EXPECT_TRUE(source.IsPlaying());
    }
    source.SetPitch(std::numeric_limits<float>::infinity());
    Listen(mixer, 4800);
    EXPECT_FALSE(source.IsPlaying());
}

TEST(SoundSource, LoopsWithoutASeam) {
    const Frames wave = Sine(4800, 480);
    for (const float pitch : {1.f, .77f, -1.3f}) {
        SCOPED_TRACE(pitch);
        SoundMixer mixer;
        SoundSource source(mixer);
        source.SetClip(Clip(wave));
        source.SetLoop(true);
        source.SetPitch(pitch);
        source.Play();
        EXPECT_LT(LargestStep(Listen(mixer, 48000)), 1.01f * std::abs(pitch) * LargestStep(wave));
        EXPECT_TRUE(source.IsPlaying());
    }
}

TEST(SoundSource, HoldsItsPlaceWhilePaused) {
    SoundMixer mixer;
    SoundSource source(mixer);
    source.SetClip(Tone(48000));
    source.Play();
    source.PlayOneShot(Tone(9600));
    Listen(mixer, 4800);
    source.Pause();
    EXPECT_FALSE(source.IsPlaying());
    Listen(mixer, 4800);
    EXPECT_EQ(Sounding(Listen(mixer, 48000)).first, 48000u);
    EXPECT_DOUBLE_EQ(source.Position(), .1);

    source.Play();
    EXPECT_NEAR(double(Sounding(Listen(mixer, 96000)).second), 48000 - 4800, 2);
    EXPECT_DOUBLE_EQ(source.Position(), 0);
}

TEST(SoundSource, BeginsAtItsPosition) {
    SoundMixer mixer;
    SoundSource source(mixer);
    source.SetClip(Tone(48000));
    source.SetPosition(.75);
    source.Play();
    EXPECT_NEAR(double(Sounding(Listen(mixer, 48000)).second), 12000, 2);

    source.Play();
    Listen(mixer, 4800);
    source.SetPosition(.5);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_NEAR(double(Sounding(Listen(mixer, 48000)).second), 24000, 2);
}

TEST(SoundSource, OneShotsOverlap) {
    SoundMixer mixer;
    SoundSource source(mixer);
    source.SetVolume(.5f);
    source.PlayOneShot(Tone(2000, .4f));
    Listen(mixer, 1000);
    source.PlayOneShot(Tone(2000, .4f), .5f);
    EXPECT_FALSE(source.IsPlaying());
    const Frames heard = Listen(mixer, 3000);
    EXPECT_FLOAT_EQ(heard[500].left, .3f);
    EXPECT_FLOAT_EQ(heard[1500].left, .1f);
    EXPECT_FLOAT_EQ(heard[2500].left, 0);
}

/// A metronome sets its next tick while the last one may still sound.
TEST(SoundSource, PlaysOnUntilItsNextStart) {
    SoundMixer mixer;
    SoundSource source(mixer);
    source.SetClip(Tone(48000, .25f));
    source.Play();
    Listen(mixer, 1000);
    source.PlayAt(.1);
    const Frames heard = Listen(mixer, 9600);
    EXPECT_FLOAT_EQ(heard[3700].left, .25f);
    EXPECT_GT(heard[3800].left, .4f);
    EXPECT_FLOAT_EQ(heard[9000].left, .25f);
}

TEST(SoundSource, EndsSoftlyAndSoonWhenStoppedOrGone) {
    const std::function<void(std::unique_ptr<SoundSource>&)> ends[] = {
        [](auto& source) { source->Stop(); },
        [](auto& source) { source->SetEnabled(false); },
        [](auto& source) { source->Pause(); },
        [](auto& source) { source.reset(); },
    };
    for (const auto& end : ends) {
        SoundMixer mixer;
        auto source = std::make_unique<SoundSource>(mixer);
        source->SetClip(Tone(48000));
        source->SetLoop(true);
        source->Play();
        source->PlayOneShot(Tone(48000, .1f));
        Listen(mixer, 1000);
        end(source);
        const Frames heard = Listen(mixer, 4800);
        EXPECT_GT(heard.front().left, .55f);
        EXPECT_LT(LargestStep(heard), .01f);
        EXPECT_EQ(heard[2400].left, 0);
        if (source) EXPECT_FALSE(source->IsPlaying());
    }
}

TEST(SoundSource, PlaysNothingWithoutClipOrWhileSwitchedOff) {
    SoundMixer mixer;
    SoundSource source(mixer);
    source.Play();
    source.PlayOneShot(nullptr);
    source.SetClip(Tone(100));
    source.SetEnabled(false);
    source.Play();
    source.PlayOneShot(Tone(100));
    EXPECT_EQ(Sounding(Listen(mixer, 1000)).first, 1000u);
    source.SetEnabled(true);
    source.Play();
    EXPECT_TRUE(source.IsPlaying());
}

}  // namespace engine
