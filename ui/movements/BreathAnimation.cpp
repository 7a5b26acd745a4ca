#include "ui/movements/BreathAnimation.h"

#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"

namespace ui {
using namespace engine;

void BreathAnimation::OnCreate() {
    if (!animatedTransform) animatedTransform = GetObject();
    originalSize_ = animatedTransform->GetTransform().Scale();
}

void BreathAnimation::OnEnable() {
    if (parameters.startOnEnable) StartBreathing();
}

void BreathAnimation::StartBreathing() {
    if (!ActiveAndEnabled() || !animatedTransform) return;
    StopBreathing();
    currentBreath_ =
        Sequence(*this)
            .Append(Scale(*animatedTransform, originalSize_ * parameters.breathInSize, parameters.breathInTime))
            .Append(Scale(*animatedTransform, originalSize_ * parameters.breathOutSize, parameters.breathOutTime))
            .Repeat();
}

void BreathAnimation::StopBreathing() {
    StopRoutine(nextStart_);
    currentBreath_.Finish();
}

void BreathAnimation::OnPress(const Touch&) {
    if (parameters.animatedButtonCompatibility) StopBreathing();
}

void BreathAnimation::OnExit(const Touch&) {
    if (!parameters.animatedButtonCompatibility) return;
    StopRoutine(nextStart_);
    nextStart_ = StartRoutine([this]() -> Routine<> {
        co_await Seconds(1);
        StartBreathing();
    });
}

}  // namespace ui
