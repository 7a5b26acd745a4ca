#include "accounts/Scenes.h"

#include "accounts/children/ChildSelectionPanelManager.h"
#include "accounts/parentlogin/ParentLoginScene.h"
#include "accounts/profile/ChildProfilePanel.h"
#include "accounts/scenes/EntryScene.h"
#include "engine/core/World.h"
#include "shell/screens/MainSceneParts.h"

namespace accounts {

void AddScenes(engine::World& world) {
    world.AddRecipe("VerticalFlow", {.build = BuildEntryScene,
                                     .pictures = {"onboarding"},
                                     .sounds = {"login"},
                                     .orientation = engine::Orientation::Portrait});
    world.AddRecipe("ParentLogin", {.build = BuildParentLoginScene,
                                    .pictures = {"onboarding"},
                                    .sounds = {"login"},
                                    .orientation = engine::Orientation::Portrait});
    auto& mainScene = world.System<shell::MainSceneParts>();
    mainScene.Add({.build = BuildChildSelection, .sounds = {"login"}});
    mainScene.Add({.build = BuildChildProfile, .sounds = {"profile"}});
}

}  // namespace accounts
