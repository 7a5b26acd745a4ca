#include "games/grid3d/board/PlayerAnimations.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/math/Geometry.h"

namespace grid3d {
namespace {

constexpr float kPoseTime = .15f, kBlinkEvery = 4, kBlinkTime = .12f;  // seconds
constexpr float kStepsInSecond = 4, kBob = .6f;

}  // namespace

std::string_view PlayerAnimations::WantedPose() const {
    const ObjInfo& robot = grid_.board.Robot();
    if (robot.isStuckInHole) return "stuck";
    if (robot.isHitByLaser) return robot.look[0].lean.x == 0 ? "hit" : "fallen";
    if (grid_.IsWon()) return "win";
    if (robot.mover.IsMoving()) return "go";
    if (grid_.robotIsAtWork) return "work";
    return std::fmod(seconds_, kBlinkEvery) > kBlinkEvery - kBlinkTime ? "blink" : "stand";
}

void PlayerAnimations::Update(float seconds) {
    seconds_ += seconds;
    ObjInfo& robot = grid_.board.Robot();
    engine::PlacedPiece& look = robot.look[0];
    const std::string_view wanted = WantedPose();
    if (wanted != look.pose) {
        const bool isBlink = wanted == "blink" || look.pose == "blink";
        look.fromPose = look.pose;
        look.pose = wanted;
        look.posed = isBlink ? 1 : 0;
    }
    look.posed = std::min(1.f, look.posed + seconds / kPoseTime);
    const bool bobs = robot.mover.IsMoving() || grid_.IsWon();
    look.position.z = bobs ? kBob * std::abs(std::sin(seconds_ * kStepsInSecond * std::numbers::pi_v<float>)) : 0;
}

}  // namespace grid3d
