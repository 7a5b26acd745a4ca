#include <gtest/gtest.h>
#include <stdlib.h>

#include "app/Scenes.h"
#include "backend/requests/RequestCaller.h"
#include "engine/app/App.h"
#include "engine/app/ScreenReader.h"
#include "engine/touch/Touches.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/language/LocalizationResolver.h"
#include "foundation/settings/GlobalSettings.h"
#include "homeserver/HomeServer.h"
#include "homeserver/http/Trouble.h"
#include "shell/startup/SetupManager.h"

namespace app {
namespace {

using homeserver::Trouble;

std::filesystem::path MakeFolder() {
    std::string name = std::filesystem::temp_directory_path() / "quillmont-start-XXXXXX";
    return mkdtemp(name.data());
}

/// Starts the whole app against a family server, and looks at the screen.
class StartTest : public testing::Test {
protected:
    ~StartTest() override {
        run_.reset();
        std::filesystem::remove_all(folder_);
    }

    /// A new run of the app on the same device.
    void Start() {
        run_.reset();
        shell::SetupManager::SetupComplete = false;
        shell::LoadingScreen::FirstLoad = true;
        foundation::GlobalSettings::Current() = {};
        foundation::AppEventSystem::Reset();
        run_ = std::make_unique<engine::App>(
            engine::AppOptions{.name = "quillmont", .headless = true, .data = folder_ / "app"});
        AddScenes(run_->world);
        backend::RequestCaller::Make(run_->world, backend::NetworkAPI::On(server.Address()));
        run_->world.Load("Intro");
    }
    /// False when it hasn't come after a long time.
    bool Await(const std::function<bool(engine::ScreenReader&)>& sight) {
        engine::ScreenReader reader(run_->world);
        for (int frame = 0; frame < 60 * 40; ++frame) {
            run_->Step();
            if (sight(reader)) return true;
        }
        return false;
    }
    bool AwaitText(const std::string& words) {
        return Await([&](engine::ScreenReader& reader) { return reader.Reads(words); });
    }
    void Tap(const std::string& name) {
        ASSERT_TRUE(Await([&](engine::ScreenReader& reader) {
            try {
                reader.Pressable(name);
                return true;
            } catch (const std::exception&) {
                return false;
            }
        })) << name;
        const engine::Vec2 point = engine::ScreenReader(run_->world).Pressable(name);
        engine::Touches& touches = run_->world.System<engine::Touches>();
        touches.Press(0, point);
        touches.Release(0, point);
    }

    const std::filesystem::path folder_ = MakeFolder();
    homeserver::HomeServer server{{.data = folder_ / "server", .content = HOMESERVER_CONTENT, .cheapPasswords = true}};

private:
    std::unique_ptr<engine::App> run_;
};

TEST_F(StartTest, WelcomesInTheChosenLanguageAlsoNextTime) {
    Start();
    ASSERT_TRUE(AwaitText("Welcome!"));
    Tap("Hebrew");
    Tap("Choose");
    EXPECT_TRUE(AwaitText("\u05d1\u05e8\u05d5\u05db\u05d9\u05dd"));
    Start();
    EXPECT_TRUE(AwaitText("\u05d1\u05e8\u05d5\u05db\u05d9\u05dd"));
}

TEST_F(StartTest, WaitsForTheNetworkAndThenGoesOn) {
    server.Begin({.kind = Trouble::Kind::HangUp});
    Start();
    ASSERT_TRUE(Await([](engine::ScreenReader& reader) { return reader.Sees("TryAgain"); }));
    Tap("TryAgain");
    ASSERT_TRUE(Await([](engine::ScreenReader& reader) { return !reader.Sees("TryAgain"); }));
    ASSERT_TRUE(Await([](engine::ScreenReader& reader) { return reader.Sees("TryAgain"); })) << "still offline";
    server.EndTroubles();
    Tap("TryAgain");
    EXPECT_TRUE(AwaitText("Welcome!"));
}

TEST_F(StartTest, DoesWithoutSettingsAndLanguagesFromTheServer) {
    server.Begin({.kind = Trouble::Kind::ServerError, .path = "setting_manager/api-get-settings"});
    server.Begin({.kind = Trouble::Kind::CutReply, .path = "Translations"});
    Start();
    EXPECT_TRUE(AwaitText("Welcome!"));
    EXPECT_TRUE(foundation::GlobalSettings::Current().isDefault);
}

}  // namespace
}  // namespace app
