#include "engine/widgets/Button.h"

namespace engine {

void Button::SetInteractable(bool interactable) {
    if (interactable != Interactable()) Enter(interactable ? State::Idle : State::Locked);
}

void Button::Click() {
    if (Interactable()) onClick.Raise();
}

void Button::OnPress(const Touch&) {
    if (state_ == State::Idle) Enter(State::Pressed);
}

void Button::OnRelease(const Touch&) {
    if (state_ == State::Pressed) Enter(State::Idle);
}

void Button::OnDisable() {
    if (state_ == State::Pressed) Enter(State::Idle);
}

void Button::Enter(State state) {
    state_ = state;
    onStateChange.Raise(state);
}

}  // namespace engine
