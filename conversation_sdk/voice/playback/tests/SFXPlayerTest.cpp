#include "conversation_sdk/voice/playback/SFXPlayer.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/sound/SoundClip.h"
#include "foundation/tests/PlayedApp.h"

namespace kivo {

TEST(SFXPlayer, PlaysEachSoundAtItsMoment) {
    foundation::PlayedApp played;
    played.app.sound.Listen();
    auto& player = played.app.world.Persistent().Add("Effects").Add<SFXPlayer>();
    const auto isHeard = [&] {
        played.app.Step();
        played.app.Step();
        return std::abs(played.app.sound.Mixed().front().left) > .01f;
    };
    const std::vector<engine::SoundFrame> tone(2400, {.5f, .5f});  // .05 s
    SFXPlayer::Clips clips{{"bell", std::make_shared<engine::SoundClip>(48000, tone)}};
    player.SetLocalSFXAudio(clips);

    player.AddSFXWithStartTime("no such sound", 0);
    player.AddSFXWithStartTime("bell", 0);
    player.AddSFXWithStartTime("bell", 500);
    player.UpdatePlaybackTime(0);
    EXPECT_TRUE(isHeard()) << "a missing sound doesn't hold up the others";
    played.Wait(.1);
    player.UpdatePlaybackTime(.4f);
    EXPECT_FALSE(isHeard());
    player.UpdatePlaybackTime(.5f);
    EXPECT_TRUE(isHeard());
    played.Wait(.1);
    player.UpdatePlaybackTime(9);
    EXPECT_FALSE(isHeard()) << "each sounds once";

    player.Clear(false);
    EXPECT_EQ(clips.Count(), 1u);
    player.Clear(true);
    EXPECT_TRUE(clips.Empty());
}

}  // namespace kivo
