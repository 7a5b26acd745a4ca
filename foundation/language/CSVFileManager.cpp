#include "foundation/language/CSVFileManager.h"

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"
#include "foundation/helpers/AppVersion.h"
#include "foundation/log/Logger.h"
#include "foundation/settings/GlobalSettings.h"

namespace foundation {
namespace {

template <class T>
T& System() {
    return engine::World::Current().System<T>();
}

/// None for a language code that leads out of the folder: codes come from the backend.
std::optional<std::filesystem::path> File(const std::string& language) {
    const auto file = engine::Inside(System<engine::Folders>().data / "Translations", "CSV_(" + language + ").csv");
    if (!file) Logger::LogError("foundation::CSVFileManager", "\"" + language + "\" can't be the name of a language.");
    return file;
}

std::string StampKey(const std::string& language) { return "CSV_Version::" + language; }

std::string Stamp(const std::string& language) {
    const GlobalSettings& settings = GlobalSettings::Current();
    return AppVersion() + "-" + settings.Region + "-" + settings.TryGetVersionCSV(language).value_or("");
}

}  // namespace

bool CSVFileManager::VersionMatchesCurrent(const std::string& language) {
    const auto file = File(language);
    const std::string stamp = Stamp(language);
    if (file && System<engine::Files>().Exists(*file) &&
        System<engine::Preferences>().GetText(StampKey(language)) == stamp)
        return true;
    Logger::Log("foundation::CSVFileManager",
                "CSV file for " + language + " of the version " + stamp + " not found on disk!");
    return false;
}

void CSVFileManager::CreateNewFile(const std::string& table, const std::string& language) {
    const auto file = File(language);
    if (!file) return;
    const auto stamp = [key = StampKey(language), stamp = Stamp(language)](bool saved) {
        if (saved) System<engine::Preferences>().SetText(key, stamp);
    };
    System<engine::Files>().SaveSoon(*file, table, engine::FileAccess::Everyone, stamp);
}

std::optional<std::string> CSVFileManager::ReadFile(const std::string& language) {
    const auto file = File(language);
    return file ? System<engine::Files>().Read(*file) : std::nullopt;
}

}  // namespace foundation
