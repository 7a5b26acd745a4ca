#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"
#include "engine/touch/Handlers.h"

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
class AnimatedButton final : public engine::Component,
                             public engine::PressHandler,
                             public engine::HoverHandler,
                             public engine::ClickHandler {
public:
    AnimatedButtonParameters parameters;

    // Each builds its movement and starts it.
    engine::Tween PressStart();
    engine::Tween PressFail();
    engine::Tween PressComplete();
    /// Stops the movement before where it is.
    void SetSequence(const engine::Tween& sequence);

private:
    void OnStart() override { startingSize_ = GetTransform().Scale(); }
    void OnPress(const engine::Touch&) override;
    void OnExit(const engine::Touch&) override;
    void OnClick(const engine::Touch&) override;

    engine::Tween currentSequence_;
    engine::Vec2 startingSize_{1, 1};
    bool isSelected_ = false;
};

}  // namespace ui
