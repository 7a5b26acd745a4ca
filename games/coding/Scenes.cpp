#include "games/coding/Scenes.h"

#include "engine/core/World.h"
#include "games/coding/scenes/TinkerpawScene.h"

namespace coding {

void AddScenes(engine::World& world) {
    world.AddRecipe("Tinkerpaw", {.build = Tinkerpaw::BuildTinkerpawScene,
                                  .pictures = {"coding", "place-coding"},
                                  .sounds = {"coding"},
                                  .orientation = engine::Orientation::Landscape});
}

}  // namespace coding
