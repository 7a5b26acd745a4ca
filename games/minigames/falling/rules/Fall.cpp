#include "games/minigames/falling/rules/Fall.h"

#include <algorithm>

namespace minigames::FallingObjects {
using engine::Vec2;

void Fall::Restart(float speed) {
    speed_ = speed;
    lean_ = 0;
    sucked_ = false;
}

Vec2 Fall::NextPosition(Vec2 now) const { return engine::Affine::Placed(now, Rotation(), {1, 1}) * Vec2{0, -Pace()}; }

Vec2 Suction::NextPosition(Vec2 now, Vec2 catcher) const {
    return Lerp(now, catcher, std::clamp(suckObjectSpeed * Fall::kStep, 0.f, 1.f));
}

Vec2 Suction::NextScale(Vec2 now) const {
    const Vec2 next = now - Vec2{SuckedObjectChangeSizeSpeed, SuckedObjectChangeSizeSpeed};
    return next.x <= 0 || next.y <= 0 ? Vec2{} : next;
}

}  // namespace minigames::FallingObjects
