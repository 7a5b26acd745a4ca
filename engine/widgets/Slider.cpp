#include "engine/widgets/Slider.h"

#include "engine/core/World.h"
#include "engine/show/Stage.h"
#include "engine/touch/Touches.h"

namespace engine {

void Slider::Set(float value) {
    const float before = value_;
    SetSilently(value);
    if (value_ != before) onChange.Raise(value_);
}

void Slider::SetSilently(float value) {
    value_ = Allowed(value);
    Show();
}

float Slider::Allowed(float value) const {
    if (wholeNumbers) value = std::round(value);
    return std::clamp(value, std::min(min, max), std::max(min, max));
}

void Slider::Follow(const Touch& touch) {
    if (!interactable || !Interactive(*this)) return;  // a popup that closes shrinks under the finger
    const Transform& transform = GetTransform();
    const Vec2 point = GetWorld().System<Stage>().ToScreen(GetObject()).Inverse() * touch.position;
    const float along = std::clamp((point.x - transform.Bounds().x) / transform.Bounds().width, 0.f, 1.f);
    Set(Lerp(min, max, transform.RightToLeft() ? 1 - along : along));
}

void Slider::Show() {
    const float fraction = Fraction();
    if (knob) knob->GetTransform().SetAnchor({fraction, 0.5f});
    if (fill) fill->GetTransform().SetAnchors({0, 0}, {fraction, 1});
}

}  // namespace engine
