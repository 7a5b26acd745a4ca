#pragma once

#include "engine/core/Component.h"
#include "engine/core/Signal.h"

namespace engine {
class Button;
}

namespace shell {

class GeneralTutorial;
class UniqueAction;

/// One step of an InteractiveTutorial. It knows by itself when the child has done it.
class TutorialStage : public engine::Component {
public:
    engine::SceneSignal<> onStart, onEnd;

    /// `onComplete` follows once, after this call or within it.
    void Begin(std::function<void()> onComplete);
    void End();
    void CompleteStage();

protected:
    /// Arranges that CompleteStage is called.
    virtual void Await() = 0;

private:
    std::function<void()> onComplete_;  // while it runs
};

/// Done when the button is pressed.
class PressButtonStage final : public TutorialStage {
public:
    engine::Ref<engine::Button> completeButton;

private:
    void Await() override;
};

class TimedStage final : public TutorialStage {
public:
    double time = 0;  // seconds

private:
    void Await() override;
};

/// Done with something that only this game knows.
class UniqueActionStage final : public TutorialStage {
public:
    static constexpr char kTypeName[] = "shell::UniqueActionStage";

    engine::Ref<UniqueAction> action;

private:
    void Await() override;
};

/// Shows pages over the screen, and is done with the last one.
class GeneralTutorialStage final : public TutorialStage {
public:
    engine::Ref<GeneralTutorial> tutorial;

private:
    void Await() override;
};

/// What a child does in one game only, such as putting all pieces in their places.
class UniqueAction : public engine::Component {
public:
    engine::Signal<> OnAction;

    void ConfirmAction() { OnAction.Raise(); }
};

}  // namespace shell
