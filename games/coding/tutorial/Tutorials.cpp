#include "games/coding/tutorial/Tutorials.h"

#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "games/coding/editor/CodeItemObj.h"
#include "games/coding/editor/CodeManager.h"
#include "games/coding/editor/CommandBar.h"
#include "games/coding/game/TinkerpawDataHolder.h"
#include "games/coding/tutorial/HandTutorials.h"
#include "games/coding/tutorial/TpawIntroAnimation.h"
#include "shell/tutorials/InteractiveTutorial.h"

namespace Tinkerpaw {
using namespace engine;
namespace {

shell::InteractiveTutorial& AddTutorial(Object& area, const char* name) {
    Object& object = area.Add(name);
    object.GetTransform().Stretch();
    return object.Add<shell::InteractiveTutorial>();
}

/// A tap goes on at once.
void AddIntroStage(shell::InteractiveTutorial& tutorial) {
    TpawIntroAnimation& intro = AddIntro(tutorial);
    auto& stage = intro.GetObject().Add<shell::TimedStage>();
    stage.time = TpawIntroAnimation::kAnimationTime + TpawIntroAnimation::kFinalPositionTime;
    stage.onStart.Bind(intro, &TpawIntroAnimation::StartAnimation);
    stage.onEnd.Bind(intro, [&intro] { intro.GetObject().SetActive(false); });
    intro.GetObject().Add<Button>().onClick.Bind(stage, &shell::TutorialStage::CompleteStage);
    tutorial.stages.push_back(stage);
}

template <class Tutorial>
Tutorial& AddHandStage(shell::InteractiveTutorial& tutorial, Signal<>& done) {
    Object& object = tutorial.GetObject().Add("HandStage");
    object.GetTransform().Stretch();
    Tutorial& animation = object.Add<Tutorial>();
    animation.hand = AddTutorialHand(object);
    animation.done = &done;
    auto& stage = object.Add<shell::UniqueActionStage>();
    stage.action = animation;
    stage.onStart.Bind(animation, &HandTutorial::StartAnimation);
    tutorial.stages.push_back(stage);
    return animation;
}

Object& FirstProgram(Object& area, TinkerpawDataHolder& holder, CodeManager& codeManager) {
    auto& tutorial = AddTutorial(area, "FirstProgram");
    AddIntroStage(tutorial);
    AddHandStage<TutorialCommandAnimation>(tutorial, holder.Game().events.OnWin).codeManager = codeManager;
    return tutorial;
}

/// The hand opens a menu, and then shows what is in it.
Object& FirstMenu(Object& area, TinkerpawDataHolder& holder, CodeManager& codeManager) {
    auto& tutorial = AddTutorial(area, "FirstMenu");
    CommandBar& bar = *codeManager.bar;
    AddHandStage<ClickTutorialAnimation>(tutorial, holder.Game().events.OnCommandMenuClick).target = [&bar] {
        return bar.FirstMenuButton();
    };
    AddHandStage<ClickTutorialAnimation>(tutorial, holder.Game().events.OnCommandClick).target = [&bar]() -> Object* {
        CodeItemObj* const command = bar.GetObject().GetInChildren<CodeItemObj>();
        return command ? &command->GetObject() : nullptr;
    };
    return tutorial;
}

Object& AddScrollTutorial(Object& area, CodeManager& codeManager) {
    Object& object = area.Add("ScrollTutorial");
    object.GetTransform().Stretch();
    auto& tutorial = object.Add<ScrollTutorialAnimation>();
    tutorial.codeManager = codeManager;
    tutorial.hand = AddTutorialHand(object);
    object.SetActive(false);
    return object;
}

}  // namespace

void AddTutorials(Object& area, TinkerpawDataHolder& holder, CodeManager& codeManager) {
    const auto make = [&](auto build) {
        return [&, build](Object& parent) -> Object& { return build(parent, holder, codeManager); };
    };
    holder.tutorialArea = area;
    holder.tutorials = {{.level = "Tinkerpaw_Level_1", .tutorial = make(FirstProgram)},
                        {.level = "Tinkerpaw_Level_26", .tutorial = make(FirstMenu)}};
    holder.scrollTutorialObject = AddScrollTutorial(area, codeManager);
}

}  // namespace Tinkerpaw
