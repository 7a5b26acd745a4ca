#include "foundation/language/choice/SettingsLanguageSelector.h"

#include <algorithm>

#include "foundation/events/AppEventSystem.h"
#include "foundation/events/EventID.h"
#include "foundation/settings/SettingsManager.h"

namespace foundation {

void SettingsLanguageSelector::OnCreate() {
    for (std::size_t i = 0; i < std::min(languages.size(), languageSelectables.size()); ++i) {
        languageSelectables[i]->Setup(languages[i]);
        languageSelectables[i]->OnSelect.Add(*this, [this](LanguageSelectable& row) {
            if (showing_) return;
            SelectLanguage(row.Language());
            SetLanguageSelection();
        });
    }
    if (SettingsManager* settings = SettingsManager::Instance())
        settings->settingsChangeEvents[SettingsManager::Settings::Language].Add(
            *this, [this](const std::string&) { ShowCurrent(); });
}

void SettingsLanguageSelector::ShowCurrent() {
    const auto setting = SettingsManager::TryGetSetting(SettingsManager::Settings::Language);
    if (!setting || std::ranges::find(languages, *setting) == languages.end()) return;
    currentLanguage_ = *setting;
    SelectLanguage(currentLanguage_);
}

void SettingsLanguageSelector::SelectLanguage(const std::string& language) {
    selectedLanguage_ = language;
    showing_ = true;
    for (const auto& row : languageSelectables) row->selectable->SetSelect(row->Language() == language);
    showing_ = false;
}

void SettingsLanguageSelector::SetLanguageSelection() {
    if (!HasLanguageChanged() || std::ranges::find(languages, selectedLanguage_) == languages.end()) return;
    for (const auto& row : languageSelectables) row->selectable->SetInteractable(false);
    AppEventSystem::Invoke(EventID::User::LanguageSelect, selectedLanguage_);
    OnBeforeChange.Raise();
    SettingsManager::TryChangeSetting(SettingsManager::Settings::Language, selectedLanguage_);
}

}  // namespace foundation
