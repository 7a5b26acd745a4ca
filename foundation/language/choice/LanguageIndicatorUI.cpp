#include "foundation/language/choice/LanguageIndicatorUI.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/show/Label.h"
#include "foundation/settings/SettingsManager.h"
#include "ui/LanguageText.h"

namespace foundation {

void LanguageIndicatorUI::Refresh() {
    if (!tmp) tmp = GetObject().GetInChildren<engine::Label>();
    const auto language = SettingsManager::TryGetSetting(SettingsManager::Settings::Language);
    if (!tmp || !language) return;
    if (auto* text = tmp->GetObject().Get<ui::LanguageText>()) text->DynamicAssign = true;
    const auto shown = std::ranges::find(languages, *language, &LanguageShown::key);
    if (shown != languages.end()) tmp->SetText(shown->output);
}

}  // namespace foundation
