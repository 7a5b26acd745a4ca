#include "engine/widgets/Toggle.h"

#include "engine/core/World.h"

namespace engine {

void Toggle::Set(bool on) {
    if (on == on_) return;
    SetSilently(on);
    onChange.Raise(on);
}

void Toggle::SetSilently(bool on) {
    if (on == on_) return;
    on_ = on;
    onShow.Raise(on);
}

void Toggle::OnClick(const Touch&) {
    const double now = GetWorld().clock.realNow;
    if (!interactable || now - tapped_ < kDoubleTap) return;
    tapped_ = now;
    Set(!on_);
}

}  // namespace engine
