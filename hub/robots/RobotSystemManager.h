#pragma once

#include "engine/core/Component.h"
#include "hub/robots/RobotProgress.h"
#include "shell/screens/RobotLab.h"

namespace avatar {
class ConvoManager;
}
namespace engine {
class Object;
class Scene;
}  // namespace engine

namespace hub {

/// Knows the robots of the child who plays, and opens the workshop in which it builds them.
class RobotSystemManager final : public engine::Component, public shell::RobotLab {
public:
    static constexpr char kTypeName[] = "hub::RobotSystemManager";

    engine::Ref<avatar::ConvoManager> tutorial;
    engine::Ref<engine::Object> page;  // in which the workshop is built when a child enters

    void VerifyRobotStats(const Child& child) override;
    void CheckIfGotPartsToBuild(const Child& child) override;
    bool CheckForNewParts(const Child& child) override;
    float WayToNextPart(const backend::ChildProfile& child) const override;
    void EnterRobotScreen(const Child& child) override;
    void ShowFollower(int selectedRobot) override;

private:
    engine::Routine<> OpenRoom();
    void HideRobotRoom();
    void RobotSelectCallback(int robot);

    RobotProgress& Progress() const;

    Child childProfile_;
};

void BuildRobotLab(engine::Scene& scene);

}  // namespace hub
