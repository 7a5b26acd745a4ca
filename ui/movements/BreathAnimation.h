#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"
#include "engine/touch/Handlers.h"

namespace ui {

struct BreathParameters {
    float breathInSize = 1.05f;
    double breathInTime = 1;
    float breathOutSize = 1;
    double breathOutTime = 1;
    bool startOnEnable = false;
    /// It holds its breath under a finger, and for a second after, so that a button's own movement is seen.
    bool animatedButtonCompatibility = true;
};

/// Grows and shrinks slowly, as if it were alive.
class BreathAnimation final : public engine::Component, public engine::PressHandler, public engine::HoverHandler {
public:
    engine::Ref<engine::Object> animatedTransform;  // none: this object
    BreathParameters parameters;

    void StartBreathing();
    void StopBreathing();

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { StopBreathing(); }
    void OnPress(const engine::Touch&) override;
    void OnExit(const engine::Touch&) override;

    engine::Tween currentBreath_;
    engine::Vec2 originalSize_;
    engine::RoutineId nextStart_ = 0;
};

}  // namespace ui
