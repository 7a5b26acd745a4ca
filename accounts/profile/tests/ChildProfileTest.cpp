#include <gtest/gtest.h>

#include "accounts/profile/ChildProfilePanel.h"
#include "accounts/profile/ProfileCards.h"
#include "accounts/tests/PlayedScreen.h"
#include "avatar/Scenes.h"
#include "backend/account/AccountManager.h"
#include "backend/progress/StatIDs.h"
#include "backend/progress/StatsManager.h"
#include "backend/records/ChildProfile.h"
#include "backend/records/ParentProfile.h"

namespace accounts {
namespace {

TEST(ChildProfileTest, LeadsOutToPlayAndBackToTheFamily) {
    PlayedScreen played;
    std::string told;
    played.app.world.Build("MainScene", BuildChildProfile);
    auto& profile = *played.app.world.Find<shell::ChildProfileScreen>();
    profile.OnMainMenuPressed.Add([&] { told += "play "; });
    profile.OnSwitchAccountsPressed.Add([&] { told += "switch "; });
    profile.OnQuitToLoginPressed.Add([&] { told += "quit "; });
    profile.OnSelectionUpdate.Add([&] { told += "looks "; });
    auto child = std::make_shared<backend::ChildProfile>();
    child->name = "Noa";

    profile.Init(child);
    played.Tap("QuitToLogin");
    EXPECT_FALSE(played.screen.Sees("SwitchChild")) << "there is no account";
    EXPECT_FALSE(child->avatar.Empty()) << "it keeps the looks with which everybody begins";

    played.app.world.Persistent().Add("Account").Add<backend::AccountManager>().LoadAccount(
        std::make_shared<backend::ParentProfile>());
    child->selectedTitle = "busy-bee";
    profile.Init(child);
    played.Tap("SwitchChild");
    EXPECT_TRUE(played.screen.Reads("Busy Bee"));
    avatar::AddScenes(played.app.world);
    played.Tap("Edit");
    played.Tap("Done");
    played.Tap("Play");
    const engine::Vec2 play = played.screen.Middle("Play");
    played.touches.Press(0, play);
    played.touches.Release(0, play);
    EXPECT_EQ(told, "looks quit switch looks play ");
}

TEST(ChildProfileTest, OnlyANameHasAPlate) {
    PlayedScreen played;
    played.app.world.Build("MainScene", BuildChildProfile);
    auto& profile = *played.app.world.Find<shell::ChildProfileScreen>();
    for (const std::string name : {"", "Noa"}) {
        auto child = std::make_shared<backend::ChildProfile>();
        child->name = name;
        profile.Init(child);
        played.Wait(0.1);
        EXPECT_EQ(played.screen.Sees("NamePlate"), !name.empty()) << name;
    }
}

TEST(ChildProfileTest, CountsCoursesUpToTheFirstThatIsOpen) {
    const struct {
        std::vector<std::pair<int, int>> lessons;  // course and lesson
        float progress;
    } cases[]{{{}, 0},
              {{{1, 1}}, 0.5f / 8},
              {{{1, 1}, {1, 4}, {2, 4}, {3, 1}}, 2.5f / 8},
              {{{1, 1}, {2, 4}}, 0.5f / 8},
              {{{1, 4}, {2, 4}, {3, 4}, {4, 4}, {5, 4}, {6, 4}, {7, 4}, {8, 4}}, 1}};
    for (const auto& [lessons, progress] : cases) {
        backend::StatsManager stats;
        for (const auto& [course, lesson] : lessons)
            stats.RaiseFlag(backend::StatIDs::LessonComplete(2, course, lesson));
        EXPECT_FLOAT_EQ(SubjectProgress(stats, 2), progress);
        EXPECT_EQ(SubjectProgress(stats, 3), 0);
    }
}

}  // namespace
}  // namespace accounts
