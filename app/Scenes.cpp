#include "app/Scenes.h"

#include "app/FolderScenes.h"
#include "app/scenes/CurriculumScene.h"
#include "app/scenes/Gallery.h"
#include "engine/app/App.h"
#include "shell/Scenes.h"

namespace app {

void AddScenes(engine::World& world) {
    AddFolderScenes(world);
    shell::AddMainScene(world);
    world.AddRecipe("Gallery", {.build = BuildGallery,
                                .pictures = {"ui", "backdrop", "quilly", "gallery", "introduction"},
                                .sounds = {"music", "lobby", "login", "courses"}});
    world.AddRecipe("Curriculum", {.build = BuildCurriculumScene});
}

void LoadFirstThings(engine::App& app) {
    for (const char* atlas : {"ui", "backdrop"}) app.pictures.Keep(atlas);
    for (const char* atlas : {"ui", "backdrop", "quilly"}) app.pictures.Preload(atlas);
    if (!app.Headless()) app.sounds.Preload("ui");
}

bool IsStart(const std::string& scene) { return scene == "Intro" || scene == "VerticalFlow" || scene == "ParentLogin"; }

}  // namespace app
