#include "foundation/sound/SoundCaller.h"

#include <set>

#include "foundation/sound/SoundManager.h"
#include "foundation/sound/tests/SoundTest.h"

namespace foundation {
namespace {

class SoundCallerTest : public SoundTest {
protected:
    SoundCaller& MakeCaller(const std::function<void(SoundCaller&)>& setUp) {
        return object.Add<SoundCaller>([&](SoundCaller& made) {
            made.source = source;
            setUp(made);
        });
    }

    engine::Speaker& source = object.Add<engine::Speaker>();
};

TEST_F(SoundCallerTest, NeverBeginsASingleClipAnew) {
    SoundCaller& caller = MakeCaller([](SoundCaller& c) {
        c.doSingleClip = true;
        c.singleClip = Tone(2);
    });
    caller.PlaySingleClip();
    Run(1);
    caller.PlaySingleClip();
    EXPECT_NEAR(source.Position(), 1, 0.01);
    caller.StopPlaying();
    EXPECT_FALSE(caller.IsPlaying());
}

TEST_F(SoundCallerTest, NeverPlaysTheSameClipOfABankTwiceInARow) {
    SoundCaller& caller = MakeCaller([](SoundCaller& c) {
        c.doSoundBank = true;
        c.soundbanks = {{"Steps", {Tone(1), Tone(1), Tone(1)}}, {"Door", {Tone(1)}}};
    });
    std::set<Clip> all;
    for (int i = 0; i < 50; ++i) {
        const Clip before = source.Clip();
        caller.RandomAudioClip("Steps");
        EXPECT_NE(source.Clip(), before);
        all.insert(source.Clip());
    }
    EXPECT_EQ(all.size(), 3u);
    for (int i = 0; i < 3; ++i) {
        caller.RandomAudioClip(i == 0 ? "Door" : "Unknown");  // an unknown bank: the one before
        EXPECT_EQ(source.Clip(), caller.soundbanks[1].audioClips[0]);
        EXPECT_TRUE(source.IsPlaying());
    }
}

TEST_F(SoundCallerTest, FadesWithThePlaceInTheClip) {
    SoundCaller& caller = MakeCaller([](SoundCaller& c) {
        c.doSoundDesign = c.controlVolume = c.fadeIn = c.fadeOut = c.doSingleClip = true;
        c.singleClip = Tone(10);
        c.fadeOutEnds = 3;
        c.fadeoutStarts = 6;
    });
    caller.PlaySingleClip();
    caller.VolumeFadeOut(8);
    const std::pair<double, float> steps[]{{0.5, 0}, {1.5, 0.5f}, {1.5, 1}, {1.5, 1}, {2, 0.5f}, {0.5, 0.25f}};
    for (const auto& [seconds, volume] : steps) {
        Run(seconds);
        EXPECT_NEAR(source.Volume(), volume, 0.02f) << source.Position();
    }
    source.Pause();
    Run(5);
    EXPECT_NEAR(source.Volume(), 0.25f, 0.02f) << "a sound that is held keeps its fade";
    source.Resume();
    Run(0.6);
    EXPECT_FALSE(caller.IsPlaying());
}

TEST_F(SoundCallerTest, ComesBackWhenItIsToggledInTheMiddleOfItsFade) {
    SoundCaller& caller = MakeCaller([](SoundCaller& c) {
        c.singleClip = Tone(20);
        c.fadeOutDuration = 1;
    });
    Run(0.1);
    caller.ToggleFade(true);
    Run(2);
    EXPECT_EQ(source.Volume(), 1);
    caller.ToggleFade(false);
    Run(0.5);
    caller.ToggleFade(true);
    Run(2);
    EXPECT_TRUE(caller.IsPlaying());
    EXPECT_EQ(source.Volume(), 1);
}

TEST_F(SoundCallerTest, IsAsLoudAsItIsNear) {
    engine::Object& listener = app.world.ActiveScene().Add("listener");
    SoundCaller& caller = MakeCaller([&](SoundCaller& c) {
        c.doSoundDesign = c.controlVolume = c.volumeByDistance = true;
        c.singleClip = Tone(60);
        c.target = object;
        c.listener = listener;
        c.volumeZeroDistance = 10;
    });
    const std::pair<float, float> places[]{{0, 1}, {5, 0.5f}, {10, 0}, {7.5f, 0.25f}};
    for (const auto& [distance, volume] : places) {
        listener.GetTransform().SetPosition({distance, 0});
        Run(0.1);
        EXPECT_NEAR(source.Volume(), volume, 1e-5f);
        EXPECT_TRUE(caller.IsPlaying());
    }
    listener.GetTransform().SetPosition({11, 0});
    Run(0.1);
    EXPECT_FALSE(caller.IsPlaying());

    caller.volumeZeroDistance = 0;
    listener.GetTransform().SetPosition({});
    Run(0.1);
    EXPECT_EQ(source.Volume(), 1) << "at the very place";
}

TEST_F(SoundCallerTest, StepsAndSetsThePitch) {
    SoundCaller& caller = MakeCaller([](SoundCaller& c) { c.singleClip = Tone(1); });
    Run(0.1);
    caller.ElevatingPitch();
    EXPECT_FLOAT_EQ(source.Pitch(), 1.0461f);
    source.SetPitch(caller.noteRangeMax);
    caller.ElevatingPitch();
    caller.ElevatingPitch();
    EXPECT_FLOAT_EQ(source.Pitch(), 5.0461f);
    caller.DecreasingPitch();
    EXPECT_FLOAT_EQ(source.Pitch(), 5);

    const struct {
        float min, max, value, pitch;
    } cases[]{{0, 10, 5, 0}, {0, 10, -1, -3}, {0, 10, 20, 3}, {4, 4, 2, -3}};
    for (const auto& [min, max, value, pitch] : cases) {
        caller.ControlledPitch(min, max, value);
        EXPECT_FLOAT_EQ(source.Pitch(), pitch) << value;
    }
}

TEST_F(SoundCallerTest, ChangesTheMusicAndStrikesOnTheBeat) {
    board->AddSnapshot("calm", {{"music", -80}});
    board->AddSnapshot("lively");
    board->SetLevel("musicVolume", 0);
    engine::Object& holder = app.world.ActiveScene().Add("clock");
    holder.Add<engine::Speaker>();
    SoundManager& clock = holder.Add<SoundManager>();
    engine::Speaker& music = app.world.ActiveScene().Add("music").Add<engine::Speaker>();
    music.SetGroup(board->Group("music"));
    music.SetClip(Tone(60));
    music.Play();
    SoundCaller& caller = MakeCaller([](SoundCaller& c) {
        c.changeSnapshotWhenLooping = c.randomSnapshots = true;
        c.SetPrivates({"calm", "lively"}, 0, 2);
        c.snapshotName = "lively";
        c.stingerClip = Tone(0.2, 0.125f);
    });
    Run(0.1);
    std::string changes, strikes;
    clock.OnTick.Add([&] {
        const std::string now = std::to_string(clock.measures) + "." + std::to_string(clock.currentTick) + " ";
        if (source.IsPlaying()) strikes += now;
        if (Loudness() == 0) changes += now;
    });
    Run(1.5);
    caller.PlayStinger();
    Run(3);
    EXPECT_EQ(strikes, "1.4 ");
    EXPECT_EQ(changes.substr(0, 4), "3.2 ") << "silent since the first beat of the third measure";
}

TEST_F(SoundCallerTest, TurnsTheLevelsOfAMixer) {
    const MixerGroupsControl music{"musicVolume", board->Group("music"), {-40, 0}};
    const MixerGroupsControl sound{"soundVolume", board->Group("effects"), {0, 10}};
    SoundCaller& caller = MakeCaller([&](SoundCaller& c) {
        c.singleMixerGroup = music;
        c.doMixerGroups = c.coupleMixerGroups = true;
        c.mixerCouple = {music, sound};
    });
    const struct {
        const char* what;
        std::function<void()> act;
        float music, sound;
    } cases[]{
        {"half", [&] { caller.SingleMixerVolumeAbsolute(0.5f); }, -6.0206f, 0},
        {"nothing", [&] { caller.SingleMixerVolumeFull(0, 10, 0); }, -80, 0},
        {"no range", [&] { caller.SingleMixerVolumeFull(0, 0, 0); }, -80, 0},
        {"middle", [&] { caller.SingleMixerVolumeMid(0, 10, 5); }, 0, 0},
        {"couple, low", [&] { caller.MixerCoupleFadeMid(0, 10, 2.5f); }, -40, 5},
        {"couple, middle", [&] { caller.MixerCoupleFadeMid(0, 10, 5); }, -40, 5},
        {"couple, high", [&] { caller.MixerCoupleFadeMid(0, 10, 7.5f); }, -10, 0},
        {"couple, full", [&] { caller.MixerCoupleFadeFull(0, 10, 2.5f); }, -30, 7.5f},
        {"couple, no range", [&] { caller.MixerCoupleFadeFull(0, 0, 0); }, -40, 10},
    };
    for (const auto& [what, act, musicLevel, soundLevel] : cases) {
        act();
        EXPECT_NEAR(board->Level("musicVolume").value(), musicLevel, 1e-3f) << what;
        EXPECT_NEAR(board->Level("soundVolume").value(), soundLevel, 1e-3f) << what;
    }
    caller.singleMixerGroup = {};
    caller.SingleMixerVolumeFull(0, 1, 1);
    EXPECT_EQ(log.Take(engine::LogLevel::Warning),
              Lines{"ERROR: foundation::SoundCaller | Mixer group not set up in thing at "});
}

}  // namespace
}  // namespace foundation
