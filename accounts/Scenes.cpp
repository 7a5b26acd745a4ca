#include "accounts/Scenes.h"

#include "accounts/children/ChildSelectionPanelManager.h"
#include "engine/core/World.h"
#include "shell/screens/MainSceneParts.h"

namespace accounts {

void AddScenes(engine::World& world) {
    auto& mainScene = world.System<shell::MainSceneParts>();
    mainScene.Add({.build = BuildChildSelection, .pictures = {"children"}, .sounds = {"login"}});
}

}  // namespace accounts
