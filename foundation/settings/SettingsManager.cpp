#include "foundation/settings/SettingsManager.h"

#include "foundation/helpers/Extensions.h"
#include "foundation/settings/SettingsFile.h"

namespace foundation {

void SettingsManager::InitialSetup(const std::function<void()>& onDone) {
    settings_ = BaseSettings::DefaultSettings();
    for (const auto& [setting, value] : SettingsFile::TryLoad().value_or(BaseSettings::Table()))
        settings_[setting] = value;
    Extensions::SelfInvoke(onDone);
}

std::optional<std::string> SettingsManager::GetSetting(Settings setting) const {
    const std::string* value = settings_.TryGetValue(setting);
    return value ? std::optional(*value) : std::nullopt;
}

bool SettingsManager::ChangeSetting(Settings setting, const std::string& value) {
    std::string* current = settings_.TryGetValue(setting);
    if (value.empty() || !current || *current == value) return false;
    *current = value;
    settingsChangeEvents[setting].Raise(value);
    SettingsFile::Save(settings_);
    return true;
}

std::optional<std::string> SettingsManager::TryGetSetting(Settings setting) {
    return Instance() ? Instance()->GetSetting(setting) : std::nullopt;
}

bool SettingsManager::TryChangeSetting(Settings setting, const std::string& value) {
    return Instance() && Instance()->ChangeSetting(setting, value);
}

}  // namespace foundation
