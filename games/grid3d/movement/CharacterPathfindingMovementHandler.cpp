#include "games/grid3d/movement/CharacterPathfindingMovementHandler.h"

#include <algorithm>
#include <utility>

#include "engine/math/Geometry.h"

namespace grid3d {
namespace {

constexpr float kSpeed = 40;  // units a second
constexpr float kFallTime = 1;

}  // namespace

void CharacterPathfindingMovementHandler::SetTargetPosition(engine::Vec3 target) {
    target_ = target;
    isMoving_ = true;
}

void CharacterPathfindingMovementHandler::ForceMoveDirLook(Cell step) {
    if (step.x < 0) turn = 90;
    if (step.x > 0) turn = 270;
    if (step.y < 0) turn = 0;
    if (step.y > 0) turn = 180;
}

void CharacterPathfindingMovementHandler::MovementToHole(float height) {
    sinkFrom_ = position.z;
    sinkTo_ = height;
    sunk_ = 0;
}

void CharacterPathfindingMovementHandler::Update(float seconds) {
    if (!isMoving_) return Sink(seconds);
    seconds += std::exchange(spareSeconds_, 0.f);
    const engine::Vec3 left = target_ - position;
    const float distance = left.Length();
    isMoving_ = distance > kSpeed * seconds;
    position = isMoving_ ? position + Normalized(left) * (kSpeed * seconds) : target_;
    if (!isMoving_) spareSeconds_ = seconds - distance / kSpeed;
}

void CharacterPathfindingMovementHandler::Sink(float seconds) {
    spareSeconds_ = 0;
    if (sunk_ >= 1) return;
    sunk_ = std::min(1.f, sunk_ + seconds / kFallTime);
    position.z = engine::Lerp(sinkFrom_, sinkTo_, sunk_ * sunk_);
}

}  // namespace grid3d
