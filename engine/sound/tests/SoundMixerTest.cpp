#include "engine/sound/SoundMixer.h"

#include <algorithm>

#include "engine/sound/SoundBoard.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/tests/Listening.h"

namespace engine {

TEST(SoundMixer, GivesTheSameForEveryBlockSize) {
    const auto listen = [](std::size_t block) {
        SoundMixer mixer;
        const auto board = SoundBoard::Create(mixer);
        board->AddGroup("music");
        board->AddSnapshot("quiet", {{"music", -20}});
        SoundSource music(mixer), effect(mixer);
        music.SetGroup(board->Group("music"));
        music.SetClip(Clip(Sine(20011, 97), 44100));
        music.SetPitch(.73f);
        music.SetLoop(true);
        music.Play();
        effect.SetClip(Clip(Sine(5000, 31)));
        effect.PlayAt(.5);
        board->ShowSnapshot("quiet", .3);
        Frames heard = Listen(mixer, 30000, block);
        music.Pause();
        effect.SetVolume(.2f);
        const Frames rest = Listen(mixer, 30000, block);
        heard.insert(heard.end(), rest.begin(), rest.end());
        return heard;
    };
    const Frames heard = listen(60000);
    EXPECT_TRUE(heard == listen(64));
    EXPECT_TRUE(heard == listen(1000));
    EXPECT_TRUE(heard == listen(1));
}

TEST(SoundMixer, StartsASoundAtItsExactMoment) {
    SoundMixer mixer;
    SoundSource tick(mixer);
    tick.SetClip(Tone(10));
    Listen(mixer, 700);
    tick.PlayAt(1234. / SoundMixer::rate);
    EXPECT_TRUE(tick.IsPlaying());
    const Frames heard = Listen(mixer, 1000);
    EXPECT_EQ(heard[533], (SoundFrame{0, 0}));
    EXPECT_EQ(heard[534], (SoundFrame{.5f, .5f}));
    EXPECT_FALSE(tick.IsPlaying());
    EXPECT_DOUBLE_EQ(mixer.DeviceTime(), 1700. / SoundMixer::rate);
}

TEST(SoundMixer, StaysSoftWhenMuchSoundsAtOnce) {
    SoundMixer mixer;
    SoundSource source(mixer);
    for (int i = 0; i < 20; ++i) source.PlayOneShot(Tone(1000, .4f));
    for (const SoundFrame& frame : Listen(mixer, 500)) ASSERT_LE(frame.left, 1);
}

TEST(SoundMixer, MutedSoundsGoOnUnheard) {
    SoundMixer mixer;
    SoundSource source(mixer);
    source.SetClip(Tone(48000));
    source.Play();
    mixer.SetMuted(true);
    Listen(mixer, 4800);
    EXPECT_EQ(Listen(mixer, 4800).front(), (SoundFrame{0, 0}));
    mixer.SetMuted(false);
    EXPECT_EQ(Listen(mixer, 4800).back(), (SoundFrame{.5f, .5f}));
    EXPECT_DOUBLE_EQ(source.Position(), .3);
    mixer.Pass(4800);
    EXPECT_DOUBLE_EQ(source.Position(), .4);
    EXPECT_EQ(Listen(mixer, 4800).back(), (SoundFrame{.5f, .5f}));
}

}  // namespace engine
