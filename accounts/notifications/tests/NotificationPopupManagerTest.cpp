#include "accounts/notifications/NotificationPopupManager.h"

#include "foundation/tests/PlayedApp.h"
#include "ui/Language.h"
#include "ui/Page.h"

#include <gtest/gtest.h>

namespace accounts {
namespace {

TEST(NotificationPopupManager, ShowsEachNoticeInItsTurn) {
    foundation::PlayedApp played;
    engine::World& world = played.app.world;
    NotificationPopupManager::Enqueue({.msgKey = "nobody is there to show it"});
    NotificationPopupManager* manager = nullptr;
    world.Build("Notices",
                [&](engine::Scene& scene) { manager = &ui::Page(scene, "Page").Add<NotificationPopupManager>(); });
    const std::string text = "<0> and <1> are here";
    world.System<ui::Language>().Speak(
        {.find = [&](const std::string& key) { return key == "Who" ? &text : nullptr; }});

    NotificationPopupManager::Enqueue({.msgKey = "Who", .msgValues = {"Noa", "Adam"}});
    NotificationPopupManager::Enqueue({.msgKey = "Second"});
    EXPECT_TRUE(played.WaitForText("Noa and Adam are here", 1));
    EXPECT_FALSE(played.screen.Reads("Second"));
    EXPECT_TRUE(played.WaitForText("Second", 5));
    EXPECT_FALSE(played.screen.Reads("Noa"));
    EXPECT_TRUE(played.WaitUntil([&] { return !manager->IsShowing(); }, 5));
    EXPECT_FALSE(played.screen.Sees("Notification"));
}

}  // namespace
}  // namespace accounts
