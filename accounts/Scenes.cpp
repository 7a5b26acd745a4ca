#include "accounts/Scenes.h"

#include "accounts/scenes/EntryScene.h"
#include "engine/core/World.h"

namespace accounts {

void AddScenes(engine::World& world) {
    world.AddRecipe(
        "VerticalFlow",
        {.build = BuildEntryScene, .pictures = {"onboarding"}, .orientation = engine::Orientation::Portrait});
}

}  // namespace accounts
