#pragma once

#include "ui/movements/PressAnimation.h"

namespace ui {

struct AnimatedButtonParameters {
    float InwardShrink = 0.95f, InwardTime = 0.1f;
    bool AnimateComplete = true;
    float CompletePunch = 0.1f;
    int CompleteVibrato = 15;
    float CompleteTime = 0.25f;
    float FailReturnTime = 0.1f;
};

/// Shrinks under the finger, wobbles when clicked, and comes back quietly when the finger leaves.
class AnimatedButton final : public PressAnimation {
public:
    AnimatedButtonParameters parameters;

    engine::Tween PressStart() override;
    engine::Tween PressFail() override;
    engine::Tween PressComplete() override;

private:
    void OnStart() override { TakeSize(); }
};

}  // namespace ui
