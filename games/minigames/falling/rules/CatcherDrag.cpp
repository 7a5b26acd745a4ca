#include "games/minigames/falling/rules/CatcherDrag.h"

#include <algorithm>
#include <utility>

namespace minigames::FallingObjects {

float CatcherDrag::Move(std::span<const Finger> fingers, float catcher) {
    notice_ = Notice::None;
    const auto holding = std::ranges::find_if(fingers, [this](const Finger& f) { return grip_ && f.id == grip_->id; });
    if (holding != fingers.end()) return MoveBy(holding->x, catcher);
    outside_ = 0;
    grip_ = {fingers.front().id, fingers.front().x, catcher};
    return catcher;
}

float CatcherDrag::MoveBy(float finger, float catcher) {
    if (outside_ != 0) {
        if (!IsBeyond(finger)) {
            outside_ = 0;
            grip_ = {grip_->id, finger, catcher};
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
