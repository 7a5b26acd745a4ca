#include "shell/scenes/IntroScene.h"

#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "foundation/errors/ErrorPrompts.h"
#include "shell/scenes/LoadingLook.h"
#include "shell/startup/IntroInit.h"
#include "shell/startup/Localizer.h"
#include "ui/Page.h"

namespace shell {

void BuildIntroScene(engine::Scene& scene) {
    engine::Object& prompts = ui::Page(scene, "ErrorPrompts", engine::Canvas::kPortrait, 2000);
    prompts.Get<engine::Canvas>()->turns = true;
    foundation::MakeErrorPrompts(prompts);
    prompts.KeepAcrossScenes();

    engine::Object& page = ui::Page(scene, "Intro");
    MakeLocalizer(page);
    const auto [bar, fill] = AddLoadingLook(page);
    bar.SetActive(false);
    auto& intro = page.Add<IntroInit>();
    intro.intro = bar;
    intro.loadingFill = fill;
    intro.introSceneName = "Intro";
    intro.loginSceneName = "VerticalFlow";
}

}  // namespace shell
