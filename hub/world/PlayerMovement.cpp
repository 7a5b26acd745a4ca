#include "hub/world/PlayerMovement.h"

#include "avatar/figure/Figure.h"
#include "engine/bodies/Body.h"
#include "engine/core/World.h"
#include "hub/world/BetweenSteps.h"
#include "hub/world/DynamicLayerSorter.h"
#include "hub/world/Joystick3D.h"

namespace hub {
using namespace engine;

void PlayerMovement::OnCreate() { joystick3D->OnMovement.Add(*this, &PlayerMovement::OnUpdateMovement); }

void PlayerMovement::SetProfile(const backend::ChildProfile& child) { avatarController->Show(child); }

void PlayerMovement::OnUpdateMovement(Vec2 direction, float force) {
    moveDir_ = direction;
    moveForce_ = force;
}

void PlayerMovement::StopPlayer() {
    constexpr double kRest = 0.3;  // seconds
    const double now = GetWorld().clock.now;
    if (now < lockedUntil_) return;
    lockedUntil_ = now + kRest;
    Stand();
}

void PlayerMovement::OnDisable() { moveForce_ = 0; }

void PlayerMovement::SetStraightLine(bool straight) {
    isInStraightLine_ = straight;
    joystick3D->SetDirection(straight);
}

void PlayerMovement::SetPlayerPosition(Vec2 position) {
    if (isInStraightLine_) position.y = PlayerPosition().y;
    GetTransform().SetPosition(position);
}

void PlayerMovement::SetFacing(bool left) {
    facesLeft_ = left;
    avatarController->GetTransform().SetScale({left ? -1.f : 1.f, 1});
}

void PlayerMovement::HidePlayerAvatar() { avatarController->GetObject().SetActive(false); }

void PlayerMovement::ShowPlayerAvatar() { avatarController->GetObject().SetActive(true); }

Vec2 PlayerMovement::SeenPosition() const { return steps->Position(); }

void PlayerMovement::OnFixedStep() {
    const Vec2 way = isInStraightLine_ ? Vec2{moveDir_.x, 0} : moveDir_;
    if (moveForce_ <= 0 || way.Length() < 1e-5f || GetWorld().clock.now < lockedUntil_) return Stand();
    SetFacing(way.x == 0 ? facesLeft_ : way.x < 0);
    rb->Push(way / way.Length() * moveSpeed * moveForce_);
    Play("Walk", hurry * std::sqrt(moveForce_));
}

void PlayerMovement::Stand() {
    if (rb->ActiveAndEnabled()) rb->SetVelocity({});
    Play("Idle", 1);
}

void PlayerMovement::Play(const char* movement, float pace) {
    Skeleton& skeleton = *avatarController->avatar->skeleton;
    skeleton.pace = pace;
    if (skeleton.Playing() != movement) skeleton.Play(movement);
}

}  // namespace hub
