#include "games/english/falling/DraggableCatcher.h"

#include <cmath>

#include "engine/core/World.h"
#include "games/english/widgets/Words.h"

namespace english {
using namespace engine;

void DraggableCatcher::SetHit() {
    hitTimer_ = hitStateStayTime;
    targetPosition_ = GetTransform().Position().x;
}

void DraggableCatcher::OnUpdate() {
    const auto delta = float(GetWorld().clock.delta);
    const float followTime = hitTimer_ > 0 ? hitFollowTime : defaultFollowTime;
    hitTimer_ = std::max(0.f, hitTimer_ - delta);
    const Vec2 place = GetTransform().Position();
    const float way = targetPosition_ - place.x;
    if (std::abs(way) < 0.5f) return;
    GetTransform().SetPosition({place.x + way * (1 - std::exp(-2 * delta / followTime)), place.y});
}

void ScreenDraggable::Lead(const Touch& touch) {
    const Object& field = *catcher->GetObject().Parent();
    catcher->MoveToNewPosition((field.GetTransform().ToWorld().Inverse() * OnCanvas(*this, touch.position)).x);
}

}  // namespace english
