#include "hub/Scenes.h"

#include "engine/core/World.h"
#include "hub/rewards/RewardNotifManager.h"
#include "shell/screens/MainSceneParts.h"

namespace hub {

void AddScenes(engine::World& world) {
    auto& mainScene = world.System<shell::MainSceneParts>();
    mainScene.Add({.build = BuildRewardNotices, .pictures = {"rewards", "prizes"}, .sounds = {"rewards"}});
}

}  // namespace hub
