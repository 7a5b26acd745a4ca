#include "foundation/developer/DevelopmentStateInitScript.h"

#include "engine/core/World.h"
#include "engine/show/Label.h"
#include "foundation/helpers/AppVersion.h"
#include "foundation/settings/PreferencesController.h"
#include "ui/Labels.h"

namespace foundation {

void DevelopmentStateInitScript::OnStart() {
    if (PreferencesController::IsDev()) ShowThatItIs();
}

void DevelopmentStateInitScript::CheckIfDev() {
    if (isDev_ || tapsLeft_-- > 0) return;
    PreferencesController::SetAsDev();
    ShowThatItIs();
}

void DevelopmentStateInitScript::ShowThatItIs() {
    isDev_ = true;
    text->SetText(".");
}

void AddVersion(engine::Object& page) {
    engine::BuildScope building(page.GetWorld());
    engine::Label& version = ui::Text(page, {.name = "Version",
                                             .text = AppVersion(),
                                             .size = ui::size::small,
                                             .color = ui::color::paper,
                                             .align = engine::TextAlign::Center});
    version.touchable = true;
    version.GetTransform().SetAnchor({0.5f, 0}).SetPivot({0.5f, 0}).SetPosition({0, 20}).SetSize({300, 90});
    version.GetObject().Add<DevelopmentStateInitScript>().text = version;
}

}  // namespace foundation
