#include "games/minigames/falling/rules/CatcherDrag.h"

#include <utility>

namespace minigames::FallingObjects {

float CatcherDrag::Move(float finger, float catcher) {
    notice_ = Notice::None;
    if (!grip_) grip_ = {finger, catcher};
    if (outside_ != 0) {
        if (!IsBeyond(finger)) {
            outside_ = 0;
            grip_ = {finger, catcher};
            notice_ = Notice::CameBack;
        }
        lastFinger_ = finger;
        return catcher;
    }
    const float target = grip_->catcher + finger - grip_->finger;
    if (target >= left && target <= right) return target;
    outside_ = target > right ? 1 : -1;
    lastFinger_ = finger;
    notice_ = outside_ > 0 ? Notice::WentOutRight : Notice::WentOutLeft;
    return catcher;
}

bool CatcherDrag::Release() {
    outside_ = 0;
    return std::exchange(grip_, std::nullopt).has_value();
}

}  // namespace minigames::FallingObjects
