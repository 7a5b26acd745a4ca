#include "app/Scenes.h"

#include <algorithm>

#include "app/scenes/CurriculumScene.h"
#include "app/scenes/Gallery.h"
#include "engine/core/World.h"
#include "engine/sound/Sounds.h"
#include "shell/scenes/EntryScene.h"
#include "shell/scenes/IntroScene.h"
#include "shell/scenes/ScreenSwapperScene.h"

namespace app {
namespace {

/// For scenes that need these sets of sounds before they are built.
std::function<float()> Sounds(engine::World& world, std::vector<std::string> sets) {
    return [&world, sets] {
        engine::Sounds& sounds = world.System<engine::Sounds>();
        const auto loaded = std::ranges::count_if(sets, [&](const std::string& set) { return sounds.Preload(set); });
        return float(loaded) / float(sets.size());
    };
}

}  // namespace

void AddScenes(engine::World& world) {
    world.AddRecipe("Gallery", {BuildGallery, Sounds(world, {"ui", "music", "lobby", "login", "courses"})});
    world.AddRecipe("Curriculum", {BuildCurriculumScene});
    world.AddRecipe("Intro", {shell::BuildIntroScene});
    world.AddRecipe("VerticalFlow", {shell::BuildEntryScene});
    world.AddRecipe("ScreenSwapper", {shell::BuildScreenSwapperScene});
}

bool IsStart(const std::string& scene) { return scene == "Intro" || scene == "VerticalFlow"; }

}  // namespace app
