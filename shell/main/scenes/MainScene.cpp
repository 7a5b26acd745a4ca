#include "shell/main/scenes/MainScene.h"

#include "backend/content/CRCManager.h"
#include "backend/content/LoadingContent.h"
#include "engine/core/World.h"
#include "shell/main/AppManager.h"
#include "shell/screens/MainSceneParts.h"
#include "ui/Page.h"

namespace shell {
using namespace engine;

void BuildMainScene(Scene& scene) {
    ui::Backdrop(ui::Page(scene, "MainContent", Canvas::kLandscape, -1), true);
    for (const SceneRecipe& part : scene.GetWorld().System<MainSceneParts>().All()) part.build(scene);

    Object& manager = scene.Add("AppManager");
    AppManager& app = manager.Add<AppManager>();
    app.curriculum = manager.Add<backend::CRCManager>();
    app.content = manager.Add<backend::LoadingContent>();
}

}  // namespace shell
