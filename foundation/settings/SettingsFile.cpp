#include "foundation/settings/SettingsFile.h"

#include <sstream>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "foundation/log/Logger.h"

namespace foundation {
namespace {

engine::Files& Files() { return engine::World::Current().System<engine::Files>(); }

std::filesystem::path File() { return engine::World::Current().System<engine::Folders>().data / "settings.ini"; }

BaseSettings::Table Parse(std::string text) {
    std::ranges::replace(text, '\r', '\n');
    BaseSettings::Table settings;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        const auto separator = line.find('=');
        if (separator == std::string::npos) continue;
        const std::string value = line.substr(separator + 1);
        settings[BaseSettings::Convert(line.substr(0, separator))] = value.substr(0, value.find('='));
    }
    return settings;
}

}  // namespace

void SettingsFile::Save(const BaseSettings::Table& settings) {
    std::string text;
    for (const auto& [setting, value] : settings) text += BaseSettings::Convert(setting) + "=" + value + "\n";
    Files().SaveSoon(File(), text, engine::FileAccess::Everyone, [](bool saved) {
        if (saved)
            Logger::Log("foundation::SettingsFile", "[SETTINGS]: saved to file");
        else
            Logger::LogError("foundation::SettingsFile", "[SETTINGS]: not saved to file");
    });
}

bool SettingsFile::Exists() { return Files().Exists(File()); }

std::optional<BaseSettings::Table> SettingsFile::TryLoad() {
    if (!Exists()) {
        Logger::LogError("foundation::SettingsFile", "Settings file not found in path! " + File().string());
        return std::nullopt;
    }
    const auto text = Files().Read(File());
    const BaseSettings::Table settings = Parse(text.value_or(""));
    if (!settings.Empty()) {
        Logger::Log("foundation::SettingsFile", "[SETTINGS]: loaded from file");
        return settings;
    }
    Logger::LogError("foundation::SettingsFile",
                     "Error loading a settings file! Loading empty file instead... \nIt holds no settings.");
    Files().KeepAside(File());
    return std::nullopt;
}

}  // namespace foundation
