#include "shell/main/ProgressSaver.h"

#include <gtest/gtest.h>

#include "backend/progress/GameData.h"
#include "backend/progress/PlayerDataController.h"
#include "backend/records/ChildProfile.h"
#include "foundation/tests/TestApp.h"
#include "shell/main/Family.h"
#include "shell/screens/MainScreens.h"

namespace shell {
namespace {

using backend::ChildProfile, backend::ProgressSender;

class ProgressSaverTest : public testing::Test {
protected:
    ProgressSaverTest() {
        app.world.Provide(player);
        Choose("Noa");
        saver = app.world.ActiveScene().Add("Saver").Add<ProgressSaver>();
    }
    void Choose(const std::string& uuid) {
        player.InitializeItemBank(std::make_shared<ChildProfile>(ChildProfile{.uuid = uuid}));
        player.InitializePlayerData();
    }
    void Wait(double seconds) {
        for (double left = seconds; left > 0.001; left -= 0.1) app.world.Frame(0.1);
    }

    foundation::TestApp app;
    engine::Ref<ProgressSaver> saver;
    std::string sent;  // each request: how many changes, and whose
    std::vector<std::function<void(bool)>> answers;
    backend::GameData data;
    backend::PlayerDataController player{data,
                                         [this](auto, const std::string& child, const std::string& json, auto answer) {
                                             sent += std::to_string(std::ranges::count(json, '{') - 1) + child + " ";
                                             answers.push_back(answer);
                                         }};
};

TEST_F(ProgressSaverTest, SendsOnceTheChildHasBeenQuietForAMoment) {
    for (int i = 0; i < 10; ++i) {
        player.stats.Set("stat " + std::to_string(i), 1);
        Wait(0.5);
    }
    Wait(0.8);
    EXPECT_EQ(sent, "");
    Wait(0.5);
    EXPECT_EQ(sent, "10Noa ");
    Wait(10);
    EXPECT_EQ(sent, "10Noa ");
}

TEST_F(ProgressSaverTest, AChangeKeepsItsChild) {
    player.stats.Set("a", 1);
    Choose("Adam");
    player.stats.Set("b", 1);
    Wait(3);
    EXPECT_EQ(sent, "1Adam 1Noa ");
}

TEST_F(ProgressSaverTest, WhoeverLeavesWaitsForTheServerButNotForever) {
    bool isDone = false;
    const auto leave = [&] {
        isDone = false;
        saver->StartRoutine([&]() -> engine::Routine<> {
            co_await saver->SendAll();
            isDone = true;
        });
    };
    player.stats.Set("a", 1);
    leave();
    Wait(1);
    EXPECT_FALSE(isDone);
    answers.front()(true);
    Wait(0.2);
    EXPECT_TRUE(isDone);

    player.stats.Set("b", 1);
    leave();
    Wait(6);
    EXPECT_TRUE(isDone);
}

TEST_F(ProgressSaverTest, NothingWaitsWhileTheAppRests) {
    player.stats.Set("a", 1);
    app.world.beforeRest.Raise();
    EXPECT_EQ(sent, "1Noa ");
}

TEST_F(ProgressSaverTest, LooksThatTheServerRefusedAreSentOnceMore) {
    engine::Object& main = app.world.ActiveScene().Add("Main");
    const auto screens = engine::Ref(main.Add<MainScreens>());
    Family& family = main.Add<Family>([&](Family& made) { made.screens = screens; });
    player.Child()->avatar["Top"] = "Red";
    family.SendSelections();
    EXPECT_EQ(sent, "1Noa ");
    answers.front()(false);
    Wait(10);
    EXPECT_EQ(sent, "1Noa ") << "never by itself";
    app.world.beforeRest.Raise();
    EXPECT_EQ(sent, "1Noa 1Noa ");
}

}  // namespace
}  // namespace shell
