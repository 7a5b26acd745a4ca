#include "app/Scenes.h"

#include "app/scenes/Gallery.h"
#include "engine/core/World.h"
#include "shell/scenes/ScreenSwapperScene.h"

namespace app {

void AddScenes(engine::World& world) {
    world.AddRecipe("Gallery", {BuildGallery});
    world.AddRecipe("ScreenSwapper", {shell::BuildScreenSwapperScene});
}

}  // namespace app
