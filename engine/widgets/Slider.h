#pragma once

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/touch/Handlers.h"

namespace engine {

/// A value between two ends, moved along the object's width. Without a person's touch it serves as a gauge.
class Slider final : public Component, public PressHandler, public DragHandler {
public:
    float min = 0, max = 1;
    bool wholeNumbers = false;
    bool interactable = true;
    Ref<Object> knob, fill;  // the first stands at the value, the second reaches up to it

    SceneSignal<float> onChange;

    void Set(float value);
    void SetSilently(float value);
    float Value() const { return value_; }
    float Fraction() const { return max == min ? 0 : (value_ - min) / (max - min); }

private:
    void OnCreate() override { Show(); }
    void OnPress(const Touch& touch) override { Follow(touch); }
    void OnDrag(const Touch& touch) override { Follow(touch); }
    void Follow(const Touch& touch);
    float Allowed(float value) const;
    void Show();

    float value_ = 0;
};

}  // namespace engine
