#include "games/minigames/falling/Wheel.h"

#include <numbers>

#include "engine/core/Transform.h"

namespace minigames::FallingObjects {

void Wheel::OnCreate() { lastX_ = GetTransform().WorldPosition().x; }

void Wheel::OnUpdate() {
    const float x = GetTransform().WorldPosition().x, way = x - std::exchange(lastX_, x);
    if (way != 0) GetTransform().SetRotation(GetTransform().Rotation() - engine::ToDegrees(way / radius));
}

}  // namespace minigames::FallingObjects
