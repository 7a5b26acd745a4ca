#include "ui/AnimatedButton.h"

#include "engine/core/Object.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Shakes.h"

namespace ui {
using namespace engine;

Tween AnimatedButton::PressStart() {
    return Scale(GetObject(), startingSize_ * parameters.InwardShrink, parameters.InwardTime);
}

Tween AnimatedButton::PressFail() { return Scale(GetObject(), startingSize_, parameters.FailReturnTime); }

Tween AnimatedButton::PressComplete() {
    Sequence sequence(*this);
    sequence.Append(Scale(GetObject(), startingSize_, 0.05));
    if (parameters.AnimateComplete)
        sequence.Append(PunchScale(GetObject(), startingSize_ * parameters.CompletePunch, parameters.CompleteTime,
                                   {parameters.CompleteVibrato}));
    return sequence;
}

void AnimatedButton::SetSequence(const Tween& sequence) {
    currentSequence_.Stop();
    currentSequence_ = sequence;
}

void AnimatedButton::OnPress(const Touch&) {
    if (isSelected_) return;
    isSelected_ = true;
    SetSequence(PressStart());
}

void AnimatedButton::OnExit(const Touch&) {
    if (!isSelected_) return;
    isSelected_ = false;
    SetSequence(PressFail());
}

void AnimatedButton::OnClick(const Touch&) {
    if (!isSelected_) return;
    isSelected_ = false;
    SetSequence(PressComplete());
}

}  // namespace ui
