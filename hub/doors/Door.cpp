#include "hub/doors/Door.h"

#include "engine/core/Object.h"
#include "engine/show/Graphic.h"

namespace hub {

void Door::OnFixedStep() {
    if (enableFromDistance || showBlockImage)
        PlayerDistance(enableFromDistance);
    else
        isEnable_ = !LockTheDoor;
}

float Door::Distance() const {
    return std::abs(Player->GetTransform().WorldPosition().x - GetTransform().WorldPosition().x);
}

bool Door::IsNear() const {
    constexpr float kBefore = 3.4f;  // units: no two doors are so near together
    return Player && Distance() < kBefore;
}

void Door::PlayerDistance(bool blockOnDistance) {
    if (!Player) return;
    const float distance = Distance();
    isEnable_ = !blockOnDistance || (!LockTheDoor && distance < distanceToEnable);
    if (blockingImage) blockingImage->SetAlpha(std::min(1.f, distance * blockImageFadeThreshold));
}

void Door::OnPress(const engine::Touch&) {
    isPressing_ = true;
    if (isPlaygroundDoor) TryDoorClick();
}

void Door::OnRelease(const engine::Touch&) {
    if (!isPlaygroundDoor) TryDoorClick();
}

void Door::TryDoorClick() {
    if (!std::exchange(isPressing_, false) || !isActive_) return;
    if (isEnable_)
        OnDoorOpenClick.Raise(*this);
    else
        OnKnock.Raise();
}

}  // namespace hub
