#include "ui/movements/ButtonCTAAnimationScript.h"

#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"

namespace ui {
using namespace engine;

void ButtonCTAAnimationScript::OnCreate() {
    if (xScalePositive) return StartUniformPulse();
    StartRoutine([this]() -> Routine<> {
        co_await EndOfFrame();  // by then everybody has turned it the way it should look
        StartPulse({GetTransform().Scale().x > 0 ? 1.f : -1.f, 1});
    });
}

void ButtonCTAAnimationScript::SetAnimation(float out, float in, double secondsOut, double secondsIn, Ease newEase) {
    scaleOut = out;
    scaleIn = in;
    timeForOut = secondsOut;
    timeForIn = secondsIn;
    ease = newEase;
    GetTransform().SetScale(1);
    StartUniformPulse();
}

void ButtonCTAAnimationScript::StartPulse(Vec2 shape) {
    pulse_.Stop();
    pulse_ = Sequence(*this)
                 .Append(Scale(GetObject(), shape * scaleOut, timeForOut).SetEase(ease))
                 .Append(Scale(GetObject(), shape * scaleIn, timeForIn).SetEase(ease))
                 .Repeat();
}

}  // namespace ui
