#include "ui/movements/ShakeAnimation.h"

#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Shakes.h"

namespace ui {
using namespace engine;

Tween ShakeAnimation::PressStart() {
    return Scale(*rect, startingSize_ * parameters.inwardSize, parameters.inwardTime);
}

Tween ShakeAnimation::PressFail() { return Scale(*rect, startingSize_, parameters.failReturnTime); }

Tween ShakeAnimation::PressComplete() {
    const float strength = parameters.shakeStrength;
    const double seconds = parameters.shakeDuration;
    const ShakeStyle style{parameters.shakeVibrato};
    return Sequence(*this)
        .Append(Scale(*rect, startingSize_, 0.05))
        .Append(parameters.rotationOrPosition ? ShakeRotation(*rect, strength, seconds, style)
                                              : ShakePosition(*rect, {strength, strength}, seconds, style));
}

void ShakeAnimation::SetSequence(const Tween& sequence) {
    currentSequence_.Finish();
    currentSequence_ = sequence;
}

void ShakeAnimation::OnDisable() {
    PressAnimation::OnDisable();
    currentSequence_.Finish();
}

}  // namespace ui
