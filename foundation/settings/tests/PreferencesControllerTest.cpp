#include "foundation/settings/PreferencesController.h"

#include <gtest/gtest.h>

#include "foundation/tests/TestApp.h"

namespace foundation {
namespace {

using P = PreferencesController;

void ExpectFresh() {
    EXPECT_TRUE(P::CheckMusicToggleStatus());
    EXPECT_TRUE(P::CheckSoundToggleStatus());
    EXPECT_FALSE(P::CheckIfAudioIsMuted());
    EXPECT_FALSE(P::IsDev());
}

TEST(PreferencesController, HearsEverythingUntilToldOtherwiseAndAfterAWipe) {
    TestApp app;
    ExpectFresh();

    P::SaveMusicToggleStatus(false);
    P::SaveSoundToggleStatus(false);
    P::SaveMuteAudioState(true);
    P::SetAsDev();
    app.preferences.SetText("5::MAIN::INTRO_PLAYED", "yes");
    EXPECT_FALSE(P::CheckMusicToggleStatus());
    EXPECT_FALSE(P::CheckSoundToggleStatus());
    EXPECT_TRUE(P::CheckIfAudioIsMuted());
    EXPECT_TRUE(P::IsDev());
    P::SaveMusicToggleStatus(true);
    EXPECT_TRUE(P::CheckMusicToggleStatus());

    P::ClearData();
    ExpectFresh();
    EXPECT_TRUE(app.preferences.Keys().empty());
}

}  // namespace
}  // namespace foundation
