#include "shell/webpages/AppWebViewController.h"

#include <gtest/gtest.h>

#include "engine/app/App.h"
#include "engine/draw/Texture.h"
#include "engine/page/PageView.h"
#include "engine/show/Picture.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/settings/GlobalSettings.h"
#include "foundation/sound/SoundSettings.h"
#include "foundation/sound/SoundSettingsSave.h"
#include "foundation/tests/PlayedApp.h"
#include "shell/webpages/scenes/WebPagesScene.h"
#include "shell/webpages/tests/FakePages.h"

namespace shell {
namespace {

using engine::Orientation;
using foundation::AppEventSystem, foundation::EventID, foundation::SoundSettingsSave;

class AppWebViewControllerTest : public testing::Test {
protected:
    AppWebViewControllerTest() {
        foundation::GlobalSettings::Current().GamesURLsDict = {{{"talecraft", "http://tales.org:80/"}}};
        foundation::AddSoundSettings(played.app.world.Persistent());
        played.app.world.Build("Pages", BuildWebPages);
        Pages().OnClose.Add([this](auto, auto& code, auto& status) { closed = code + ":" + status; });
    }

    AppWebViewController& Pages() { return *played.app.world.Find<AppWebViewController>(); }
    /// The page's program takes real time.
    bool WaitUntil(const std::function<bool()>& condition) {
        for (int frame = 0; frame < 60'000; ++frame) {
            if (condition()) return true;
            played.app.Step();
            usleep(1000);
        }
        return false;
    }
    bool IsShown() {
        return WaitUntil([this] { return played.screen.Sees("WebPage") && !played.screen.Sees("LoadingBar"); });
    }
    void Touch() {
        played.touches.Press(0, {50, 50});
        played.touches.Release(0, {50, 50});
    }

    foundation::PlayedApp played{{.width = 192, .height = 108}};
    FakePages program{played.app.world};
    std::string closed;
};

TEST_F(AppWebViewControllerTest, APageEndsByItsOwnMessageAndLeavesEverythingAsItWas) {
    std::string events;
    AppEventSystem::Register(EventID::LobbyFlow::TalecraftEnter, [&](auto&) { events += "enter "; });
    AppEventSystem::Register(EventID::LobbyFlow::TalecraftExit, [&](auto&) { events += "exit "; });
    const struct {
        OutOfAppEvent kind;
        const char *message, *closed;
        Orientation meanwhile;
    } cases[] = {
        {OutOfAppEvent::Talecraft, "quillmont-page://close?close=1", "t:", Orientation::Portrait},
        {OutOfAppEvent::Playground, "quillmont-page://close?close=1&pass=1", "t:1", Orientation::Landscape},
        {OutOfAppEvent::Playground, "quillmont-page://end?pass=0&closeGame=", "t:0", Orientation::Landscape},
    };
    for (const auto& [kind, message, end, meanwhile] : cases) {
        SCOPED_TRACE(message);
        Pages().Load(kind, std::string("http://tales.org:80/works#") + message, "t");
        EXPECT_TRUE(IsShown());
        EXPECT_EQ(played.app.GetOrientation(), meanwhile);
        EXPECT_FALSE(SoundSettingsSave::MusicOn || SoundSettingsSave::SoundOn);
        closed.clear();
        Touch();
        EXPECT_TRUE(WaitUntil([&] { return SoundSettingsSave::MusicOn; }));
        EXPECT_TRUE(Pages().IsActive()) << "until the way back has ended";
        Pages().Load(kind, "http://tales.org:80/other", "too early");
        EXPECT_TRUE(WaitUntil([&] { return !Pages().IsActive(); }));
        EXPECT_EQ(closed, end);
        EXPECT_EQ(played.app.GetOrientation(), Orientation::Landscape);
        EXPECT_TRUE(WaitUntil([&] { return !played.screen.Sees("LoadingBar"); }));
    }
    EXPECT_EQ(events, "enter exit ");
}

TEST_F(AppWebViewControllerTest, AChildIsNeverLeftBeforeAPageThatCannotGoOn) {
    for (const char* page : {"missing", "offline", "silent", "works-a-while", "breaks"}) {
        SCOPED_TRACE(page);
        closed.clear();
        Pages().Load(OutOfAppEvent::Lorewell, std::string("http://tales.org:80/") + page, "l");
        if (std::string(page).starts_with("works")) {
            EXPECT_TRUE(IsShown());
            Touch();
        }
        EXPECT_TRUE(WaitUntil([&] { return !closed.empty(); }));
        EXPECT_EQ(closed, "l:false");
        played.Tap("Okay");
        played.Wait(1);
    }
    EXPECT_FALSE(Pages().CanShow("http://tales.org:80/")) << "the program doesn't work here";
}

TEST_F(AppWebViewControllerTest, AnOpenPageGetsItsNewSizeOnceTheWindowRests) {
    std::string heard;
    Pages().OnPayloadReceived.Add([&](const std::string& message) { heard += message + " "; });
    Pages().Load(OutOfAppEvent::Playground, "http://tales.org:80/works", "t");
    ASSERT_TRUE(IsShown());
    for (const int width : {200, 180, 160}) {
        played.app.screen.Resize(width, 100);
        played.app.FitToWindow();
        played.Wait(0.1);
    }
    EXPECT_TRUE(WaitUntil([&] { return !heard.empty(); }));
    played.Wait(1);
    EXPECT_EQ(heard, "size:160x100 ");
    const engine::Texture& shown = *Pages().webview->GetObject().Get<engine::Picture>()->GetSprite().texture;
    EXPECT_EQ(shown.Width(), 160);
    EXPECT_EQ(shown.Height(), 100);
}

TEST_F(AppWebViewControllerTest, APageIsMuteAndNotTappedWhenTheWindowIsMinimised) {
    std::string heard;
    Pages().OnPayloadReceived.Add([&](const std::string& message) { heard += message + "; "; });
    Pages().Load(OutOfAppEvent::Lorewell, "http://tales.org:80/works", "l");
    ASSERT_TRUE(IsShown());
    played.touches.Press(0, {50, 50});
    for (const bool minimised : {true, false}) played.app.SetPaused(minimised);
    EXPECT_TRUE(WaitUntil([&] { return heard == "mute 1; mute 0; "; })) << heard;
}

TEST_F(AppWebViewControllerTest, OnlyPagesOfKnownHostsAreShown) {
    const std::pair<const char*, bool> cases[] = {{"http://tales.org:80/embed?x=http://other.org", true},
                                                  {"http://tales.org/", false},
                                                  {"http://other.org/http://tales.org:80/", false},
                                                  {"http://tales.org:80@other.org/", false},
                                                  {"file:///etc/passwd", false},
                                                  {"", false}};
    for (const auto& [address, isShown] : cases) EXPECT_EQ(Pages().CanShow(address), isShown) << address;
}

TEST_F(AppWebViewControllerTest, WhatElseThePageSaysIsPassedOn) {
    std::string heard;
    Pages().OnPayloadReceived.Add([&](const std::string& message) { heard = message; });
    Pages().Load(OutOfAppEvent::Playground, "http://tales.org:80/works#quillmont-page://action?x=closely", "t");
    EXPECT_TRUE(IsShown());
    Touch();
    EXPECT_TRUE(WaitUntil([&] { return !heard.empty(); }));
    EXPECT_EQ(heard, "quillmont-page://action?x=closely");
    EXPECT_TRUE(closed.empty());
}

TEST_F(AppWebViewControllerTest, AGameTellsThatItIsWonBeforeItEnds) {
    bool isWon = false;
    Pages().OnPass.Add([&] { isWon = true; });
    Pages().Load(OutOfAppEvent::Playground, "http://tales.org:80/works#quillmont-page://action?pass=1", "t");
    EXPECT_TRUE(IsShown());
    Touch();
    EXPECT_TRUE(WaitUntil([&] { return isWon; }));
    EXPECT_TRUE(closed.empty());
}

}  // namespace
}  // namespace shell
