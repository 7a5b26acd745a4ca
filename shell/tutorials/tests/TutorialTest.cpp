#include <gtest/gtest.h>

#include "foundation/tests/PlayedApp.h"
#include "shell/tutorials/GeneralTutorial.h"
#include "shell/tutorials/InteractiveTutorial.h"
#include "shell/tutorials/TutorialSkip.h"
#include "shell/tutorials/TutorialStage.h"
#include "ui/Buttons.h"
#include "ui/Page.h"

namespace shell {
namespace {

using engine::Object;

/// A button to press, then a second to wait, then an action, then two pages over the screen.
class TutorialTest : public testing::Test {
protected:
    TutorialTest() {
        played.app.world.Build("Tutorial", [this](engine::Scene& scene) {
            Object& page = ui::Page(scene, "Tutorial", engine::Canvas::kLandscape);
            engine::Button& button = ui::Button(page, {.name = "PressMe"});
            tutorial = &page.Add<InteractiveTutorial>();
            tutorial->OnTutorialEnd.Add([this] { told += tutorial->Skipped() ? "skipped " : "done "; });
            action = &page.Add<UniqueAction>();

            Add<PressButtonStage>(page, "press").completeButton = button;
            Add<TimedStage>(page, "wait").time = 1;
            Add<UniqueActionStage>(page, "act").action = *action;
            Add<UniqueActionStage>(page, "nothing");
            Add<GeneralTutorialStage>(page, "pages").tutorial =
                OverlayTutorial(page, {{"First", button.GetObject()}, {"Second", {}}});
            AddTutorialSkip(page, *tutorial);
        });
        played.Wait(0.1);
    }
    template <class Stage>
    Stage& Add(Object& page, const std::string& name) {
        Stage& stage = page.Add(name).Add<Stage>();
        stage.onStart.Bind([this, name] { told += name + " "; });
        tutorial->stages.push_back(stage);
        return stage;
    }
    std::string Told() { return std::exchange(told, ""); }

    foundation::PlayedApp played;
    InteractiveTutorial* tutorial = nullptr;
    UniqueAction* action = nullptr;
    std::string told;
};

TEST_F(TutorialTest, EachStageWaitsForWhatItIsAbout) {
    EXPECT_EQ(Told(), "press ");
    action->ConfirmAction();  // not asked for yet
    played.Tap("PressMe");
    EXPECT_EQ(Told(), "wait ");
    played.Wait(0.8);
    EXPECT_EQ(Told(), "");
    played.Wait(0.3);
    EXPECT_EQ(Told(), "act ");
    action->ConfirmAction();
    action->ConfirmAction();
    EXPECT_EQ(Told(), "nothing pages ");

    const auto press = [&](double seconds) {
        played.touches.Press(0, {900, 500});
        played.app.Step();
        played.touches.Release(0, {900, 500});
        played.Wait(seconds);
    };
    EXPECT_TRUE(played.screen.Reads("First"));
    press(0.1);
    press(0.5);  // too soon
    EXPECT_TRUE(played.screen.Reads("Second"));
    press(0.1);
    EXPECT_EQ(Told(), "done ");
    EXPECT_FALSE(played.screen.Reads("Second"));
    tutorial->AutoComplete();
    EXPECT_EQ(Told(), "") << "it ends once";
}

TEST_F(TutorialTest, CanBeSkippedAfterAQuestion) {
    played.Tap("Skip");
    played.Tap("SkipNo");
    played.Wait(1);
    EXPECT_EQ(Told(), "press ");
    played.Tap("Skip");
    played.Tap("SkipYes");
    EXPECT_EQ(Told(), "skipped ");
    played.Wait(1);
    played.Tap("PressMe");
    EXPECT_EQ(Told(), "") << "nothing goes on behind";
}

}  // namespace
}  // namespace shell
