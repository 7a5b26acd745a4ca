#include <gtest/gtest.h>

#include "foundation/settings/GlobalSettings.h"
#include "foundation/tests/PlayedApp.h"
#include "shell/Scenes.h"
#include "shell/main/AppManager.h"
#include "shell/openingpanel/OpeningPanelUI.h"
#include "shell/startup/SetupManager.h"
#include "ui/Popup.h"
#include "ui/WhatsInItPopUpScript.h"

namespace shell {
namespace {

class OpeningPanelTest : public testing::Test {
protected:
    OpeningPanelTest() {
        AddScenes(played.app.world);
        AddMainScene(played.app.world);
        SetupManager::SetupComplete = false;
        played.app.world.Load("OpeningPanel");
        played.WaitFor("PlayNow");
    }
    OpeningPanelUI& Panel() { return *played.app.world.Find<OpeningPanelUI>(); }

    foundation::PlayedApp played{{.width = 192, .height = 108}};
};

TEST_F(OpeningPanelTest, StaysInFrontUntilTheMainSceneIsReady) {
    int moves = 0;
    Panel().OnMoveToMain.Add([&] { ++moves; });
    played.Tap("PlayNow");
    played.Wait(2);
    EXPECT_EQ(moves, 0) << "the app isn't set up";
    SetupManager::SetupComplete = true;
    ASSERT_TRUE(played.WaitUntil([&] { return moves > 0; }));
    Panel().MoveToMain();
    Panel().HideLoading();
    ASSERT_TRUE(played.WaitUntil([&] {
        const auto* app = played.app.world.Find<AppManager>();
        return app && app->GameInited() == 1;
    }));
    EXPECT_TRUE(played.screen.Sees("LoadingBar"));
    EXPECT_TRUE(played.WaitUntil([&] { return !played.app.world.FindScene("OpeningPanel"); }, 4));
    EXPECT_EQ(moves, 1);
}

TEST_F(OpeningPanelTest, OneLanguageNeedsNoSwitch) {
    auto& languages = foundation::GlobalSettings::Current().RegionLanguages;
    for (const auto& [language, isSeen] : {std::pair{"US_en", false}, {"IL_iw", true}}) {
        languages[language] = {};
        Panel().changeLanguage->SetActive(true);
        Panel().SetOpeningUI();
        EXPECT_EQ(played.screen.Sees("Language"), isSeen);
    }
}

TEST_F(OpeningPanelTest, TellsWhatIsInItAfterALogoutAndNowAndThen) {
    ui::WhatsInItPopUpScript& introduction = *Panel().introduction;
    const auto isShown = [&] {
        Panel().SetOpeningUI();
        played.Wait(1.2);
        const bool isOpen = introduction.popup->IsOpen();
        introduction.OnExit.Raise();
        EXPECT_FALSE(introduction.popup->IsOpen());
        return isOpen;
    };
    int times = 0;
    for (int start = 0; start < 60; ++start) times += isShown();
    EXPECT_GT(times, 5);
    EXPECT_LT(times, 30);
    for (int logout = 0; logout < 6; ++logout) {
        ui::WhatsInItPopUpScript::ShowImmediate = true;
        EXPECT_TRUE(isShown());
        EXPECT_FALSE(ui::WhatsInItPopUpScript::ShowImmediate);
    }
}

}  // namespace
}  // namespace shell
