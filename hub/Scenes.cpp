#include "hub/Scenes.h"

#include "engine/core/World.h"
#include "hub/scenes/SpacesScene.h"
#include "shell/screens/MainSceneParts.h"

namespace hub {

void AddScenes(engine::World& world) {
    world.System<shell::MainSceneParts>().Add(
        {.build = BuildSpaces,
         .pictures = {"world", "avatar", "avatar-hair", "feedback", "children", "name-tags"},
         .sounds = {"lobby", "hall"}});
}

}  // namespace hub
