#include "games/blocknumber/Scenes.h"

#include "engine/core/World.h"
#include "games/blocknumber/scenes/SumfallScene.h"

namespace blocknumber {

void AddScenes(engine::World& world) {
    world.AddRecipe("Sumfall", {.build = BuildSumfallScene,
                                .pictures = {"blocks", "badger", "badger-moments", "forest", "forest-backdrop", "cave",
                                             "cave-backdrop"},
                                .sounds = {"numbers"},
                                .orientation = engine::Orientation::Landscape});
}

}  // namespace blocknumber
