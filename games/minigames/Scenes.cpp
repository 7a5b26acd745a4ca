#include "games/minigames/Scenes.h"

#include "engine/core/World.h"
#include "games/minigames/falling/scenes/FallingObjectsScene.h"

namespace minigames {

void AddScenes(engine::World& world) {
    world.AddRecipe("FallingObjects", {.build = FallingObjects::BuildFallingObjectsScene,
                                       .pictures = {"falling"},
                                       .sounds = {"falling"},
                                       .orientation = engine::Orientation::Landscape});
}

}  // namespace minigames
