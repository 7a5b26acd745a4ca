#include "hub/world/Door.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/show/Graphic.h"

namespace hub {

float Door::Distance() const {
    return std::abs(Player->GetTransform().WorldPosition().x - GetTransform().WorldPosition().x);
}

bool Door::IsNear() const {
    constexpr float kBefore = 3.4f;  // units: not quite half the way between two doors of the hall
    return Player && Distance() < kBefore;
}

bool Door::IsOpen() const { return !LockTheDoor && (!enableFromDistance || (Player && Distance() < distanceToEnable)); }

void Door::OnClick(const engine::Touch&) {
    if (!isActive_) return;
    IsOpen() ? OnDoorOpenClick.Raise(*this) : OnKnock.Raise();
}

void Door::OnUpdate() {
    if (blockingImage && Player) blockingImage->SetAlpha(std::min(1.f, Distance() * blockImageFadeThreshold));
}

}  // namespace hub
