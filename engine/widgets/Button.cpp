#include "engine/widgets/Button.h"

#include "engine/show/Canvas.h"
#include "engine/show/Graphic.h"

namespace engine {

void Button::OnCreate() {
    if (Graphic* face = GetObject().Get<Graphic>()) face->touchSize = Canvas::kFingertip;
}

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
