#include "hub/things/WatchingEyes.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "hub/world/Door.h"

namespace hub {
using engine::Vec2;

void WatchingEyes::OnCreate() { rest_ = GetTransform().Position(); }

void WatchingEyes::OnUpdate() {
    if (!door->Player) return;
    constexpr float kAhead = 4;  // units: whoever is farther to the side is seen out of the corner of the eyes
    const float side = door->Player->GetTransform().WorldPosition().x - door->GetTransform().WorldPosition().x;
    GetTransform().SetPosition(rest_ + Vec2{std::clamp(side / kAhead, -1.f, 1.f) * room, -room / 2});
}

}  // namespace hub
