#include "hub/robots/RobotPlace.h"

#include "engine/core/World.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Shakes.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "hub/robots/RobotCompanion.h"
#include "ui/SoundEffects.h"

namespace hub {
using namespace engine;

void RobotPlace::LoadRobot(const RobotProgress& progress, const backend::ChildProfile& child) {
    const RobotsRecipes::Robot& robot = myRobot->robot;
    const RobotState state = progress.GetState(robot, child);
    const bool isComplete = state == RobotState::Complete || state == RobotState::Selected;
    const bool isSelected = state == RobotState::Selected;
    const bool isReady = state == RobotState::ReadyToBuild;
    const int built = progress.CountBuilt(robot, child);
    myRobot->TurnOnParts([&](const RobotsRecipes::Part& part) { return progress.IsBuilt(part, child); });
    isComplete ? myRobot->StartAnimation() : myRobot->StopAnimation();
    stage->SetSprite("workshop/stand-" + std::to_string(built));
    lightBulb->SetActive(isSelected);
    beam->SetActive(isSelected);
    darkBulb->SetActive(!isSelected);
    poster->SetActive(!isComplete);
    pennants->SetActive(isComplete);
    buildButton->GetObject().SetActive(isReady);
    chooseButton->GetObject().SetActive(isComplete);
    // The first robot of all shows how it is done.
    handPointingBuildButton->SetActive(isReady && robot.index == 1 && built == 0);
    if (state != RobotState::Complete) handPointingRobot->SetActive(false);
}

void RobotPlace::Greet() {
    auto& sounds = GetWorld().System<ui::SoundEffects>();
    sounds.Play("lobby/light-bulb");
    sounds.Play("lobby/robot-" + std::to_string(myRobot->robot.index));
    finishRobotParticles->Play();
    PunchRotation(*myRobot, 6, 0.6, {.vibrations = 4});
}

}  // namespace hub
