#include "app/Scenes.h"

#include "analytics/Analytics.h"
#include "app/FolderScenes.h"
#include "app/scenes/CurriculumScene.h"
#include "app/scenes/Gallery.h"
#include "backend/requests/RequestCaller.h"
#include "engine/app/App.h"
#include "foundation/developer/PointerDebugger.h"
#include "foundation/sound/SoundSettings.h"
#include "shell/Scenes.h"

namespace app {
namespace {

const std::vector<std::string> kFirstAtlases{"ui", "backdrop", "quilly"};

}  // namespace

void AddScenes(engine::World& world) {
    AddFolderScenes(world);
    shell::AddMainScene(world);
    world.AddRecipe("Gallery", {.build = BuildGallery,
                                .pictures = {"ui", "backdrop", "quilly", "gallery", "introduction"},
                                .sounds = {"music", "lobby", "login", "courses"}});
    world.AddRecipe("Curriculum", {.build = BuildCurriculumScene});
}

void AddParts(engine::World& world, const backend::NetworkAPI& servers,
              const std::optional<std::filesystem::path>& events) {
    AddScenes(world);
    backend::RequestCaller::Make(world, servers);
    analytics::AddAnalytics(world, events);
    world.Persistent().Add("PointerDebugger").Add<foundation::PointerDebugger>();
    foundation::AddSoundSettings(world.Persistent());
}

engine::Pictures::Readings ReadFirstPictures(const engine::Folders& folders) {
    return engine::Pictures::ReadAhead(folders.content, kFirstAtlases);
}

void LoadFirstThings(engine::App& app, engine::Pictures::Readings pictures) {
    app.pictures.Take(std::move(pictures));
    for (const char* atlas : {"ui", "backdrop"}) app.pictures.Keep(atlas);
    for (const std::string& atlas : kFirstAtlases) app.pictures.Preload(atlas);
    if (!app.Headless()) app.sounds.Preload("ui");
}

bool IsStart(const std::string& scene) { return scene == "Intro" || scene == "VerticalFlow" || scene == "ParentLogin"; }

}  // namespace app
