#include "shell/screens/MainScreens.h"

#include "engine/core/World.h"
#include "shell/screens/ChildProfileScreen.h"
#include "shell/screens/ChildSelection.h"
#include "shell/screens/CoursesMap.h"
#include "shell/screens/ParentMessages.h"
#include "shell/screens/RewardNotices.h"
#include "shell/screens/RobotLab.h"
#include "shell/screens/Spaces.h"
#include "shell/screens/StudyBuddies.h"
#include "shell/screens/WebPages.h"

namespace shell {

void MainScreens::OnCreate() {
    const auto find = [this]<class Screen>(Screen*& screen) { screen = GetWorld().Find<Screen>(true); };
    find(children);
    find(profile);
    find(spaces);
    find(courses);
    find(robots);
    find(rewards);
    find(buddies);
    find(messages);
    find(webPages);
}

void MainScreens::PassToOtherScene() const {
    mainContent->SetActive(false);
    if (rewards) rewards->ClearRewards();
}

}  // namespace shell
