#include "app/Scenes.h"

#include "app/scenes/Gallery.h"
#include "engine/core/World.h"
#include "games/minigames/falling/scenes/FallingObjectsScene.h"
#include "shell/scenes/EntryScene.h"
#include "shell/scenes/IntroScene.h"
#include "shell/scenes/ScreenSwapperScene.h"

namespace app {

void AddScenes(engine::World& world) {
    world.AddRecipe("Gallery", {BuildGallery});
    world.AddRecipe("Intro", {shell::BuildIntroScene});
    world.AddRecipe("VerticalFlow", {shell::BuildEntryScene});
    world.AddRecipe("ScreenSwapper", {shell::BuildScreenSwapperScene});
    world.AddRecipe("FallingObjects", {minigames::FallingObjects::BuildFallingObjectsScene});
}

bool NeedsBackend(const std::string& scene) { return scene == "Intro" || scene == "VerticalFlow"; }

}  // namespace app
