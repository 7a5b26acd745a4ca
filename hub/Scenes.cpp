#include "hub/Scenes.h"

#include "engine/core/World.h"
#include "hub/adventures/AdventureSelectionManager.h"
#include "hub/rewards/RewardNotifManager.h"
#include "hub/rewards/RewardScreen.h"
#include "hub/robots/RobotSystemManager.h"
#include "hub/scenes/SpacesScene.h"
#include "shell/screens/MainSceneParts.h"

namespace hub {

void AddScenes(engine::World& world) {
    auto& mainScene = world.System<shell::MainSceneParts>();
    mainScene.Add({.build = BuildSpaces, .pictures = {"world"}, .sounds = {"lobby", "hall", "host"}});
    mainScene.Add({.build = BuildRewardNotices, .sounds = {"rewards"}});
    mainScene.Add({.build = BuildRewardScreen});
    mainScene.Add({.build = BuildRobotLab});
    world.AddRecipe("AdventureSelectionScreen", {.build = BuildAdventureSelection,
                                                 .pictures = {"adventures"},
                                                 .sounds = {"music", "rewards"},
                                                 .orientation = engine::Orientation::Landscape});
}

}  // namespace hub
