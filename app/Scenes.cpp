#include "app/Scenes.h"

#include <algorithm>

#include "app/scenes/CurriculumScene.h"
#include "app/scenes/Gallery.h"
#include "engine/core/World.h"
#include "engine/draw/Pictures.h"
#include "engine/sound/Sounds.h"
#include "games/minigames/falling/scenes/FallingObjectsScene.h"
#include "shell/scenes/EntryScene.h"
#include "shell/scenes/IntroScene.h"
#include "shell/scenes/ScreenSwapperScene.h"

namespace app {
namespace {

/// What a scene needs in memory before it is built.
struct Content {
    std::vector<std::string> pictures, sounds;  // atlases and sets
};
std::function<float()> Loading(engine::World& world, Content content) {
    return [&world, content] {
        engine::Pictures& pictures = world.System<engine::Pictures>();
        engine::Sounds& sounds = world.System<engine::Sounds>();
        const auto loaded =
            std::ranges::count_if(content.pictures, [&](const std::string& atlas) { return pictures.Preload(atlas); }) +
            std::ranges::count_if(content.sounds, [&](const std::string& set) { return sounds.Preload(set); });
        return float(loaded) / float(content.pictures.size() + content.sounds.size());
    };
}

}  // namespace

void AddScenes(engine::World& world) {
    world.AddRecipe("Gallery",
                    {BuildGallery, Loading(world, {.sounds = {"ui", "music", "lobby", "login", "courses"}})});
    world.AddRecipe("Curriculum", {BuildCurriculumScene});
    world.AddRecipe("Intro", {shell::BuildIntroScene});
    world.AddRecipe("VerticalFlow", {shell::BuildEntryScene});
    world.AddRecipe("ScreenSwapper", {shell::BuildScreenSwapperScene});
    world.AddRecipe(
        "FallingObjects",
        {minigames::FallingObjects::BuildFallingObjectsScene,
         Loading(world, {.pictures = {"ui", "backdrop", "quilly", "falling"}, .sounds = {"ui", "falling"}})});
}

bool IsStart(const std::string& scene) { return scene == "Intro" || scene == "VerticalFlow"; }

}  // namespace app
