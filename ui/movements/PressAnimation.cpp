#include "ui/movements/PressAnimation.h"

#include "engine/core/Object.h"

namespace ui {

void PressAnimation::OnCreate() {
    if (!rect) rect = GetObject();
}

void PressAnimation::OnDisable() {
    if (!isSelected_) return;
    isSelected_ = false;
    currentSequence_.Stop();
    if (rect) rect->GetTransform().SetScale(startingSize_);
}

void PressAnimation::TakeSize() { startingSize_ = rect->GetTransform().Scale(); }

void PressAnimation::SetSequence(const engine::Tween& sequence) {
    currentSequence_.Stop();
    currentSequence_ = sequence;
}

void PressAnimation::OnPress(const engine::Touch&) {
    if (isSelected_) return;
    isSelected_ = true;
    SetSequence(PressStart());
}

void PressAnimation::OnExit(const engine::Touch&) {
    if (!isSelected_) return;
    isSelected_ = false;
    SetSequence(PressFail());
}

void PressAnimation::OnClick(const engine::Touch&) {
    if (!isSelected_) return;
    isSelected_ = false;
    SetSequence(PressComplete());
}

}  // namespace ui
