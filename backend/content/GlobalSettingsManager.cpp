#include "backend/content/GlobalSettingsManager.h"

#include "backend/replies/SettingsReply.h"
#include "backend/requests/RequestCaller.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"
#include "foundation/helpers/AppVersion.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/log/Logger.h"
#include "foundation/settings/GlobalSettings.h"

namespace backend {

using engine::Preferences;
using foundation::ErrorType, foundation::GlobalSettings, foundation::Logger;
using foundation::Extensions::SelfInvoke;

void GlobalSettingsManager::InitialSetup(const std::string& region, const std::string& parentTag,
                                         const std::function<void()>& onDone) {
    Preferences& preferences = GetWorld().System<Preferences>();
    GlobalSettings::Current().isDefault = false;
    auto& savedTag = GlobalSettings::Current().savedTag;
    savedTag.reset();
    if (preferences.Has(GlobalSettings::TAG_PREFS_KEY)) savedTag = preferences.GetText(GlobalSettings::TAG_PREFS_KEY);
    if (!parentTag.empty() && parentTag != savedTag) {
        Logger::Log(this, "Replacing saved tag with the parent's tag...");
        savedTag = parentTag;
        preferences.SetText(GlobalSettings::TAG_PREFS_KEY, parentTag);
    }

    const auto useDefaults = [=, this] { LoadDefaultSettings(onDone); };
    if (!savedTag) return Load(region, "", onDone, useDefaults);
    Load(region, *savedTag, onDone, [=, this] { Load(region, "", onDone, useDefaults); });
}

void GlobalSettingsManager::Load(const std::string& region, const std::string& tag, const std::function<void()>& onDone,
                                 const std::function<void()>& onFailure) {
    Logger::Log(this, "Trying to load settings with tag: " + tag);
    RequestCaller::Instance()->RequestGlobalSettings(
        region, foundation::AppVersion(), tag, engine::WhileAlive(*this, [=](bool) { SelfInvoke(onDone); }),
        engine::WhileAlive(*this, [=, this](ErrorType type, const std::string& message) {
            Logger::LogError(this,
                             std::string("Global settings file aquisition failed!\n") + NameOf(type) + ": " + message);
            onFailure();
        }));
}

void GlobalSettingsManager::LoadDefaultSettings(const std::function<void()>& onDone) {
    Logger::Log(this, "Trying to load default settings...");
    GlobalSettings::Current().isDefault = true;
    const auto file = GetWorld().System<engine::Folders>().content / "settings" / "DefaultGlobalSettings.json";
    const auto settings = GetWorld().System<engine::Files>().Read(file);
    if (!DataConverter::JsonDictToGlobalSettings(settings.value_or("")))
        Logger::LogError(this, "Default global settings file aquisition failed!");
    SelfInvoke(onDone);
}

}  // namespace backend
