#pragma once

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/touch/Handlers.h"

namespace engine {

/// Answers a tap; when the graphic beside it is smaller than a fingertip, also one just beside that. A double tap
/// counts once, unless `secondsToSee` is 0. Its look is up to others, which listen to `onStateChange`.
class Button final : public Component, public PressHandler, public ClickHandler {
public:
    enum class State { Idle, Pressed, Locked };

    SceneSignal<> onClick;
    Signal<State> onStateChange;

    void SetInteractable(bool interactable);
    bool Interactable() const { return state_ != State::Locked; }
    State GetState() const { return state_; }
    /// As if it had been tapped.
    void Click();

private:
    void OnCreate() override;
    void OnPress(const Touch&) override;
    void OnRelease(const Touch&) override;
    void OnClick(const Touch& touch) override {
        if (!touch.again) Click();
    }
    void OnDisable() override;
    void Enter(State state);

    State state_ = State::Idle;
};

}  // namespace engine
