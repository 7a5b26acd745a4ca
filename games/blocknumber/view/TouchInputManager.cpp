#include "games/blocknumber/view/TouchInputManager.h"

#include "engine/core/World.h"
#include "foundation/helpers/Extensions.h"

namespace blocknumber {

void TouchInputManager::OnPress(const engine::Touch& touch) {
    if (finger_ < 0) finger_ = touch.finger;
}

void TouchInputManager::OnRelease(const engine::Touch& touch) {
    constexpr double kDurationToConsiderDoubleClick = 0.3;
    if (touch.finger != finger_) return;
    finger_ = -1;
    if (touch.cancelled) return;
    const engine::Vec2 point = toPlace(touch.position);
    const double now = GetWorld().clock.now;
    const bool isDouble = lastClickTime_ >= 0 && now - lastClickTime_ <= kDurationToConsiderDoubleClick;
    lastClickTime_ = now;
    StopRoutine(singleClick_);
    OnSingle.Raise(point);
    if (isDouble) return OnDoubleClick.Raise(point);
    singleClick_ = foundation::Extensions::Delay(*this, kDurationToConsiderDoubleClick,
                                                 [this, point] { OnSingleClick.Raise(point); });
}

}  // namespace blocknumber
