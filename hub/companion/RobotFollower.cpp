#include "hub/companion/RobotFollower.h"

#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "foundation/log/Logger.h"

namespace hub {
using namespace engine;

void RobotFollower::OnCreate() {
    dragInitial_ = dragOnStop;
    accelerationInitial_ = followAcceleration;
    GetWorld().System<Companions>().OnRobotSelect.Add(*this, &RobotFollower::CreateSelectedRobot);
    CreateSelectedRobot();
}

void RobotFollower::CreateSelectedRobot() {
    if (robot_) robot_->Destroy();
    companion_ = nullptr;
    const Companions& companions = GetWorld().System<Companions>();
    const int number = companions.SelectedRobot();
    if (number == 0) return;
    if (number < 0 || number > int(companions.allRobots.size()))
        return foundation::Logger::LogError(this, "There is no robot " + std::to_string(number) + ".");
    companion_ = &companions.allRobots[std::size_t(number - 1)];
    robot_ = Copy(companion_->make, *robotParent);
    bounces_ = false;
    robotParent->GetTransform().SetRotation(0);
    followAcceleration = accelerationInitial_ * (companion_->isFlying ? 0.8f : 1);
    dragOnStop = dragInitial_ * (companion_->isFlying ? 1.1f : 1);
}

void RobotFollower::MoveOperation(Vec2 target) {
    if (companion_) Tilt(), Bounce();
    ObjectFollower::MoveOperation(target);
}

void RobotFollower::Tilt() {
    if (HorizontalMovementOnly && companion_->tiltsWhenMoving)
        robotParent->GetTransform().SetRotation(-Speed() * rotateAmount);
}

void RobotFollower::Bounce() {
    const bool moves = Velocity() > moveThreshold;
    if (companion_->isFlying || moves == bounces_) return;
    bounces_ = moves;
    movement_.Stop();
    const auto scale = [this](Vec2 to) { return Scale(*robot_, to, bounceSpeed); };
    movement_ = moves ? Sequence(*robot_)
                            .Append(scale({1 + bounceAmount, 1 - bounceAmount}))
                            .Append(scale({1 - bounceAmount, 1 + bounceAmount}))
                            .Repeat()
                      : scale({1, 1});
}

}  // namespace hub
