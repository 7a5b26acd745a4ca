#include "games/tilematch/Scenes.h"

#include "engine/core/World.h"
#include "games/tilematch/scenes/TileMatchScene.h"

namespace tilematch {

void AddScenes(engine::World& world) {
    world.AddRecipe("TileMatch", {.build = BuildTileMatchScene,
                                  .pictures = {"tiles", "map"},
                                  .sounds = {"tiles"},
                                  .orientation = engine::Orientation::Landscape});
}

}  // namespace tilematch
