#pragma once

#include "app/Scenes.h"
#include "app/tests/ScreenTest.h"
#include "backend/account/AccountManager.h"
#include "backend/requests/RequestCaller.h"
#include "engine/touch/Keys.h"
#include "foundation/events/AppEventSystem.h"
#include "homeserver/HomeServer.h"
#include "homeserver/http/Trouble.h"
#include "homeserver/tests/ServerLog.h"
#include "reminders/Reminders.h"
#include "reminders/plan/INotificationHandler.h"
#include "shell/startup/SetupManager.h"
#include "voicehost/tests/Hummer.h"

namespace app {

/// Starts the whole app against a family server.
class StartTest : public ScreenTest {
protected:
    virtual void Start(const std::string& scene = "Intro") {
        engine::App& app = StartApp();
        shell::SetupManager::SetupComplete = false;
        shell::LoadingScreen::FirstLoad = true;
        AddParts(app.world, backend::NetworkAPI::On(server.Address()), folder / "events");
        if (reminderHandler) reminders::AddReminders(app.world, reminderHandler());
        app.world.Load(scene);
        foundation::AppEventSystem::Register(foundation::EventID::EntryFlow::Enter, [this](auto&) { ++entries; });
    }
    bool AwaitSetup() {
        return Await([](auto&) { return shell::SetupManager::SetupComplete; });
    }
    /// A new parent logs in on this device.
    void SignUp() {
        backend::RequestCaller& caller = *backend::RequestCaller::Instance();
        const std::string email = "dana@home.org";
        bool isDone = false;
        const auto signIn = [&](const auto& parent) {
            backend::AccountManager::Instance()->LoadAccount(parent, [&] { isDone = true; });
        };
        caller.RequestRegisterUser(email, "Blue&whale", "p", "False", "true", "d-1", [&](bool) {
            caller.RequestLoginViaCode(email, log.LastCode(), [&](auto&) {
                caller.RequestSetLanguage("IL_iw", [&](auto&) { caller.RequestParentProfile(signIn); });
            });
        });
        ASSERT_TRUE(Await([&](auto&) { return isDone; }));
    }

    void Type(const std::string& text) { engine::World::Current().System<engine::Keys>().Type(text); }
    /// From the page where a child is chosen.
    void OpenSettings() {
        Tap("Settings");
        Tap("Code");
        Type("1985");
        Tap("Confirm");
    }
    bool AwaitMainScene() {
        return Await([](auto&) {
            const engine::World& world = engine::World::Current();
            return world.FindScene("MainScene") && !world.FindScene("VerticalFlow");
        });
    }

    /// Makes one for each run. Without it the family is reminded of nothing.
    std::function<std::unique_ptr<reminders::INotificationHandler>()> reminderHandler;
    int entries = 0;  // how often somebody without an account was let in

    const std::filesystem::path content = [this] {
        std::filesystem::copy(HOMESERVER_CONTENT, folder / "content", std::filesystem::copy_options::recursive);
        return folder / "content";
    }();
    homeserver::ServerLog log;
    homeserver::HomeServer server{
        {.data = folder / "server",
         .content = content,
         .cheapPasswords = true,
         .answerer = std::make_shared<voicehost::Hummer>(1),
         .log = log.Writer(),
         .now = [] { return std::int64_t(engine::WallClock::Time::clock::to_time_t(engine::WallClock::Now())); }}};
};

}  // namespace app
