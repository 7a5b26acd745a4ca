#include "hub/playground/StreakPanelScript.h"

#include "backend/progress/tests/TestPlayer.h"
#include "engine/core/World.h"
#include "engine/show/Label.h"
#include "engine/widgets/Button.h"
#include "ui/LanguageText.h"

namespace hub {
namespace {

class StreakPanelScriptTest : public backend::TestPlayer {
protected:
    StreakPanelScriptTest() {
        world.Provide(player);
        backend::ChildProfile profile;
        profile.Stats.values = {{"LCD", 20240306}, {"StreakCount", 14}, {"SeqStreakCount", 2}};
        Choose(profile);
        world.Build("Playground", [this](engine::Scene& scene) {
            panel = &scene.Add("panel").Add<StreakPanelScript>();
            panel->openButton = scene.Add("open").Add<engine::Button>();
            engine::Object& popup = scene.Add("popup");
            panel->popupGO = popup;
            panel->popupButton = popup.Add<engine::Button>();
            panel->numberText = popup.Add("number").Add<engine::Label>();
            for (int i = 0; i < backend::DailyManager::kSequence; ++i) {
                engine::Object& day = popup.Add("day");
                day.Add<engine::Label>();
                panel->streaksSlots.push_back({day.Add<ui::LanguageText>(), day.Add("kept"), day.Add("notch")});
            }
        });
    }
    bool IsOpen() const { return panel->popupGO->ActiveSelf(); }

    engine::World world;
    StreakPanelScript* panel = nullptr;
};

TEST_F(StreakPanelScriptTest, OpensAndClosesAndClosesByItself) {
    int shows = 0;
    panel->OnShow.Add([&] { ++shows; });
    EXPECT_FALSE(IsOpen());
    panel->openButton->Click();
    EXPECT_TRUE(IsOpen());
    panel->openButton->Click();
    EXPECT_FALSE(IsOpen());
    panel->openButton->Click();
    panel->popupButton->Click();
    EXPECT_FALSE(IsOpen());

    world.Frame(3);
    panel->ShowPopup();
    world.Frame(4);
    EXPECT_TRUE(IsOpen()) << "the time of the last opening doesn't count";
    world.Frame(2);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(shows, 3);
}

TEST_F(StreakPanelScriptTest, ShowsTheStreak) {
    panel->ShowPopup();
    EXPECT_EQ(panel->numberText->Text(), "14");
    std::string marks;
    for (const auto& slot : panel->streaksSlots)
        marks += slot.StreakImage->ActiveSelf() ? '*' : slot.StreakNotch->ActiveSelf() ? 'o' : '.';
    EXPECT_EQ(marks, "**o...");
}

}  // namespace
}  // namespace hub
