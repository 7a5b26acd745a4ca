#include "games/tilematch/Scenes.h"

#include "backend/account/Belongings.h"
#include "engine/core/World.h"
#include "games/tilematch/save/SaveController.h"
#include "games/tilematch/scenes/TileMatchScene.h"

namespace tilematch {

void AddScenes(engine::World& world) {
    world.AddRecipe("TileMatch", {.build = BuildTileMatchScene,
                                  .pictures = {"tiles", "map"},
                                  .sounds = {"tiles"},
                                  .orientation = engine::Orientation::Landscape});
    auto& belongings = world.System<backend::Belongings>();
    belongings.onChange.Add([&world] { world.System<SaveController>().Open(); });
    belongings.onForget.Add([&world] { world.System<SaveController>().Forget(); });
}

}  // namespace tilematch
