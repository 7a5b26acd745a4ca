#include "accounts/Scenes.h"

#include "accounts/children/ChildSelectionPanelManager.h"
#include "accounts/profile/ChildProfilePanel.h"
#include "engine/core/World.h"
#include "shell/screens/MainSceneParts.h"

namespace accounts {

void AddScenes(engine::World& world) {
    auto& mainScene = world.System<shell::MainSceneParts>();
    mainScene.Add({.build = BuildChildSelection, .pictures = {"children"}, .sounds = {"login"}});
    mainScene.Add({.build = BuildChildProfile, .pictures = {"children", "rewards"}, .sounds = {"profile"}});
}

}  // namespace accounts
