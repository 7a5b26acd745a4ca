#include "foundation/developer/AudioSettingsDSPTime.h"

#include "foundation/sound/tests/SoundTest.h"

namespace foundation {
namespace {

using AudioSettingsDSPTimeTest = SoundTest;

TEST_F(AudioSettingsDSPTimeTest, KeepsItsBeatHoweverSlowTheFramesAre) {
    object.Add<engine::Speaker>();
    object.Add<AudioSettingsDSPTime>();
    log.Take();
    Run(4.5, 0.3);

    std::vector<std::pair<std::size_t, float>> clicks;  // where each begins, and how loud it is
    for (std::size_t frame = 0; frame < heard.size(); ++frame) {
        if (heard[frame].left == 0) continue;
        if (clicks.empty() || frame - clicks.back().first > 10000) clicks.push_back({frame, 0});
        clicks.back().second = std::max(clicks.back().second, heard[frame].left);
    }
    ASSERT_EQ(clicks.size(), 11u);
    const double beat = engine::SoundMixer::rate * 60 / 140.;
    for (std::size_t i = 0; i < clicks.size(); ++i) {
        EXPECT_NEAR(double(clicks[i].first - clicks[0].first), double(i) * beat, 1.5);
        EXPECT_EQ(clicks[i].second > 0.7f, i % 4 == 0) << "the first of a bar is stronger";
    }
    const Lines ticks = log.Take();
    ASSERT_GT(ticks.size(), 4u);
    EXPECT_EQ(ticks[3], "LOG: foundation::AudioSettingsDSPTime | Tick: 4/4");
    EXPECT_EQ(ticks[4], "LOG: foundation::AudioSettingsDSPTime | Tick: 1/4");
}

}  // namespace
}  // namespace foundation
