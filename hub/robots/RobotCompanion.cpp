#include "hub/robots/RobotCompanion.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "hub/things/Surprise.h"
#include "ui/Palette.h"
#include "ui/Picture.h"

namespace hub {
using namespace engine;

void RobotCompanion::TurnOnParts(const std::function<bool(const RobotsRecipes::Part&)>& isBuilt) {
    const int built = int(std::ranges::count_if(robot.parts, isBuilt));
    const bool isWhole = built == int(robot.parts.size());
    for (std::size_t i = 0; i < robotParts.size(); ++i) {
        const RobotsRecipes::Part& part = robot.parts[i];
        Picture& picture = *robotParts[i];
        picture.GetObject().SetActive(built > 0);
        picture.SetColor(isBuilt(part) ? Color{} : ui::color::ink.WithAlpha(0.14f));
        picture.SetSprite("robots/" + (isWhole && part.id == robot.face ? robot.name + "-happy" : part.id));
    }
}

void RobotCompanion::StartAnimation() {
    if (!movement_.Over()) return;
    movement_ = robot.isFlying ? Move(*this, GetTransform().Position() + Vec2{0, GetTransform().Size().y * 0.05f}, 1.3)
                               : Scale(*this, {1.015f, 0.975f}, 0.8);
    movement_.SetEase(Ease::InOutSine).Swing();
}

void RobotCompanion::StopAnimation() {
    if (movement_.Over()) return;
    movement_.Stop();
    GetTransform().SetScale(1);
}

RobotCompanion& AddRobot(Object& parent, const RobotsRecipes::Robot& robot, float height) {
    BuildScope building(parent.GetWorld());
    constexpr Vec2 kFeet{0.5f, RobotCompanion::kFeet / RobotCompanion::kDrawn};
    const Vec2 size{height * 220 / RobotCompanion::kDrawn, height};
    Object& object = parent.Add("Robot-" + robot.name);
    object.GetTransform().SetPivot(kFeet).SetSize(size);
    RobotCompanion& companion = object.Add<RobotCompanion>();
    companion.robot = robot;
    for (const RobotsRecipes::Part& part : robot.parts) {
        Picture& picture = ui::Picture(object, "robots/" + part.id, {.width = size.x});
        picture.touchable = true;
        companion.robotParts.push_back(picture);
    }
    Surprise& surprise = object.Add<Surprise>();
    surprise.part = object;
    surprise.gesture = Sway(10, 0.9);
    surprise.sound = "lobby/robot-" + std::to_string(robot.index);
    return companion;
}

}  // namespace hub
