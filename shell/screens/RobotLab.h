#pragma once

#include <memory>

#include "engine/core/Signal.h"

namespace backend {
struct ChildProfile;
}

namespace shell {

/// The workshop in which a child builds its robots.
class RobotLab {
public:
    using Child = std::shared_ptr<backend::ChildProfile>;

    virtual ~RobotLab() = default;

    engine::Signal<> OnExitRobotLab;
    engine::Signal<> OnSelectionUpdate;  // another robot follows the child

    /// Brings what an older version counted up to date.
    virtual void VerifyRobotStats(const Child& child) = 0;
    virtual void CheckIfGotPartsToBuild(const Child& child) = 0;
    /// Whether the child has earned new parts.
    virtual bool CheckForNewParts(const Child& child) = 0;
    /// How near the child has come to its next part, up to 1.
    virtual float WayToNextPart(const backend::ChildProfile& child) const = 0;
    virtual void EnterRobotScreen(const Child& child) = 0;
    /// Which robot is seen following; 0 is none.
    virtual void ShowFollower(int selectedRobot) = 0;
};

}  // namespace shell
