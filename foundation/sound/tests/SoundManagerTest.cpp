#include "foundation/sound/SoundManager.h"

#include "foundation/sound/MusicLayer.h"
#include "foundation/sound/tests/SoundTest.h"

namespace foundation {
namespace {

class SoundManagerTest : public SoundTest {
protected:
    SoundManager& MakeClock(const std::function<void(SoundManager&)>& setUp = {}) {
        engine::Object& clock = app.world.ActiveScene().Add("clock");
        clock.Add<engine::Speaker>();
        engine::Speaker& click = clock.Add("click").Add<engine::Speaker>();
        click.SetClip(Tone(0.01));
        return clock.Add<SoundManager>([&](SoundManager& manager) {
            manager.tickSound = click;
            if (setUp) setUp(manager);
        });
    }
    /// The frames of the mixer at which it became loud.
    std::vector<std::size_t> Onsets() const {
        std::vector<std::size_t> onsets;
        for (std::size_t i = 1; i < heard.size(); ++i)
            if (heard[i - 1].left == 0 && heard[i].left != 0) onsets.push_back(i);
        return onsets;
    }
    std::size_t FrameOfBeat(const SoundManager& clock, int beat) const {
        return std::size_t(std::llround((clock.StartTick() + beat * clock.TickRate()) * engine::SoundMixer::rate));
    }
};

TEST_F(SoundManagerTest, TicksToTheSampleAtEveryFrameRate) {
    for (const double frame : {1 / 60., 1 / 24., 0.1, 0.3}) {
        SCOPED_TRACE(frame);
        SoundManager& clock = MakeClock();
        std::string counted;
        clock.OnTick.Add(
            [&] { counted += std::to_string(clock.measures) + "." + std::to_string(clock.currentTick) + " "; });
        const std::size_t before = Onsets().size();
        Run(3.5, frame);
        EXPECT_NEAR(clock.TickRate(), 60 / 140., 1e-9);
        EXPECT_TRUE(counted.starts_with("1.2 1.3 1.4 2.1 2.2 ")) << counted;
        const auto onsets = Onsets();
        ASSERT_GE(onsets.size(), before + 6);
        for (std::size_t i = before; i < onsets.size(); ++i)
            EXPECT_EQ(onsets[i], FrameOfBeat(clock, int(i - before) + 1));
        clock.GetObject().Destroy();
        Run(0.3, frame);
    }
}

TEST_F(SoundManagerTest, RestsWhileTheGameDoesAndComesBackOnTheBeat) {
    SoundManager& clock = MakeClock();
    Run(2);
    app.world.clock.scale = 0;
    Run(0.5);  // the tick that was on its way
    const std::size_t before = Onsets().size();
    Run(10);
    EXPECT_EQ(Onsets().size(), before);
    app.world.clock.scale = 1;
    Run(1);
    const auto onsets = Onsets();
    ASSERT_GT(onsets.size(), before);
    const int beats = (clock.measures - 1) * 4 + clock.currentTick - 1;
    EXPECT_EQ(onsets.back(), FrameOfBeat(clock, beats)) << "counted on with the music";
    EXPECT_GT(beats, 25);
}

TEST_F(SoundManagerTest, StandsStillWithoutATempo) {
    for (const double bpm : {0., 140.}) {
        log.Take();
        SoundManager& clock = MakeClock([&](SoundManager& manager) {
            manager.bpm = bpm;
            manager.signature.y = bpm == 0 ? 4 : 0;
        });
        Run(3);
        EXPECT_TRUE(clock.IsAfterSetup());
        EXPECT_EQ(clock.currentTick, 1);
        EXPECT_EQ(log.Take(engine::LogLevel::Warning), Lines{"WARNING: foundation::SoundManager | NULL TICK TIME!"});
        clock.GetObject().Destroy();
    }
}

TEST_F(SoundManagerTest, KeepsLayersTogetherHoweverLateTheyAreShown) {
    // Two opposite halves of one tune: together they are silent.
    engine::Object& music = app.world.ActiveScene().Add("music");
    std::vector<engine::Object*> layers;
    for (const float sign : {1.f, -1.f}) {
        engine::BuildScope building(app.world);
        layers.push_back(&music.Add("layer"));
        std::vector<engine::SoundFrame> wave(48000);
        for (std::size_t i = 0; i < wave.size(); ++i) wave[i].left = sign * float(i % 997) / 4000;
        layers.back()->Add<engine::Speaker>().SetClip(
            std::make_shared<engine::SoundClip>(engine::SoundMixer::rate, std::move(wave)));
        layers.back()->Add<MusicLayer>();
    }
    layers[1]->SetActive(false);
    MakeClock([&](SoundManager& manager) {
        manager.musicHolder = music;
        manager.tickSound = nullptr;
    });
    EXPECT_FALSE(music.ActiveSelf());
    Run(2.34);
    layers[1]->SetActive(true);
    Run(0.2);
    const std::size_t from = heard.size();
    Run(2);
    float loudest = 0;
    for (std::size_t i = from; i < heard.size(); ++i) loudest = std::max(loudest, std::abs(heard[i].left));
    EXPECT_LT(loudest, 1e-4f);
}

}  // namespace
}  // namespace foundation
