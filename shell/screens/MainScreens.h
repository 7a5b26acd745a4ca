#pragma once

#include "engine/core/Object.h"

namespace shell {

class ChildProfileScreen;
class ChildSelection;
class CoursesMap;
class ParentMessages;
class RewardNotices;
class RobotLab;
class Spaces;
class StudyBuddies;
class WebPages;

/// The screens of the main scene, found when it begins. Those that the app lacks are empty.
class MainScreens final : public engine::Component {
public:
    ChildSelection* children = nullptr;
    ChildProfileScreen* profile = nullptr;
    Spaces* spaces = nullptr;
    CoursesMap* courses = nullptr;
    RobotLab* robots = nullptr;
    RewardNotices* rewards = nullptr;
    StudyBuddies* buddies = nullptr;
    ParentMessages* messages = nullptr;
    WebPages* webPages = nullptr;

    engine::Ref<engine::Object> mainContent;  // the meadow behind those that have no place of their own

    /// Another scene covers all of this now. Cards of what was won would lie in front of it, so they go; those that the
    /// child hasn't seen come later.
    void PassToOtherScene() const;
    void ReturnFromOtherScene() { mainContent->SetActive(true); }

private:
    void OnCreate() override;
};

}  // namespace shell
