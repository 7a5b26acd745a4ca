#include "shell/Scenes.h"

#include "engine/core/World.h"
#include "shell/scenes/EntryScene.h"
#include "shell/scenes/IntroScene.h"
#include "shell/scenes/ScreenSwapperScene.h"

namespace shell {

void AddScenes(engine::World& world) {
    using engine::Orientation;
    world.AddRecipe("Intro", {.build = BuildIntroScene, .orientation = Orientation::Portrait});
    world.AddRecipe("VerticalFlow", {.build = BuildEntryScene, .orientation = Orientation::Portrait});
    world.AddRecipe("ScreenSwapper", {.build = BuildScreenSwapperScene});
}

}  // namespace shell
