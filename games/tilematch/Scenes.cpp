#include "games/tilematch/Scenes.h"

#include "backend/account/PreferenceOwner.h"
#include "engine/core/World.h"
#include "games/tilematch/save/SaveController.h"
#include "games/tilematch/scenes/TileMatchScene.h"

namespace tilematch {

void AddScenes(engine::World& world) {
    world.AddRecipe("TileMatch", {.build = BuildTileMatchScene,
                                  .pictures = {"tiles", "map"},
                                  .sounds = {"tiles"},
                                  .orientation = engine::Orientation::Landscape});
    world.System<backend::AccountEnd>().forget.Add([&world] { world.System<SaveController>().Forget(); });
}

}  // namespace tilematch
