#include "hub/companion/ObjectFollower.h"

#include "engine/bodies/Body.h"
#include "engine/core/Object.h"

namespace hub {
using namespace engine;

void ObjectFollower::OnFixedStep() {
    velocity_ = followerBody ? followerBody->Velocity().Length() : 0;
    if (followerBody && targetObject) MoveOperation(targetObject->GetTransform().WorldPosition());
}

void ObjectFollower::MoveOperation(Vec2 target) {
    const float distance = Distance(followerBody->GetTransform().WorldPosition(), target);
    if (distance < followCutoffDistance) return StopFollowMovement();
    const Vec2 direction = DirectionTo(target);
    if (canFaceDirection && followerGraphic)
        followerGraphic->GetTransform().SetScale({direction.x > 0 ? 1.f : -1.f, 1});
    if (distance < instantTransmissionDistance)
        MoveToTarget(direction);
    else
        InstantTransmission(target - direction * (0.9f * followCutoffDistance));
}

Vec2 ObjectFollower::DirectionTo(Vec2 target) const {
    const Vec2 way = target - followerBody->GetTransform().WorldPosition();
    if (HorizontalMovementOnly) return {way.x > 0 ? 1.f : -1.f, 0};
    return way.Length() <= 1e-5f ? Vec2{} : way / way.Length();
}

void ObjectFollower::MoveToTarget(Vec2 direction) {
    acceleration_ = acceleration_ < followMaxSpeed ? acceleration_ + kFixedStep * followAcceleration : followMaxSpeed;
    followerBody->SetVelocity(direction * acceleration_);
}

void ObjectFollower::StopFollowMovement() {
    followerBody->SetVelocity(followerBody->Velocity() * dragOnStop);
    acceleration_ = 0;
}

void ObjectFollower::InstantTransmission(Vec2 position) {
    Transform& place = followerBody->GetTransform();
    if (HorizontalMovementOnly) position.y = place.WorldPosition().y;
    place.SetWorldPosition(position);
}

}  // namespace hub
