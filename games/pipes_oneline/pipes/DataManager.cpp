#include "games/pipes_oneline/pipes/DataManager.h"

#include <charconv>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"
#include "foundation/log/Logger.h"
#include "shell/lessons/MiniGameBackToMainScript.h"

namespace Pipes {
using namespace engine;
namespace {

const std::string kProgress = "PipesMissions";

std::string KeyOf(int mission, const std::string& what) { return kProgress + std::to_string(mission) + "_" + what; }
std::string KeyOf(int mission, int level, const std::string& what) {
    return KeyOf(mission, "PipesLevels" + std::to_string(level) + "_" + what);
}

}  // namespace

void DataManager::OnCreate() {
    const std::string text = GetWorld().System<Preferences>().GetText("PipesGame_level", "1");
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    const int index = (std::max(number, 1) - 1) % (kMissions * kLevels);
    mission_ = index / kLevels + 1;
    level_ = index % kLevels + 1;
    if (auto* host = GetWorld().Find<shell::DailyHost>()) host->StartInitPGDailyGame(*this);
}

void DataManager::OnStart() {
    home->OnMiniGameReturnToMain.Add(*this, [this] { ExitGame(); });
    home->Show();
}

std::optional<Level> DataManager::LoadLevel() const {
    const std::string name = "Mission_" + std::to_string(mission_) + ".txt";
    const auto text = GetWorld().System<Files>().Read(GetWorld().System<Folders>().content / "Data/Pipes" / name);
    const auto levels = text ? ReadLevels(*text) : std::nullopt;
    if (levels && std::size_t(level_) <= levels->size()) return (*levels)[std::size_t(level_) - 1];
    foundation::Logger::LogError(this, name + " has no level " + std::to_string(level_) + ".");
    return std::nullopt;
}

void DataManager::SaveWin() {
    auto& preferences = GetWorld().System<Preferences>();
    const auto unlock = [&](const std::string& key) { preferences.SetInt(key, 0); };
    const auto keep = [&](const std::string& key) { preferences.SetInt(key, preferences.GetInt(key)); };
    unlock(KeyOf(mission_, "isLocked"));
    if (mission_ < kMissions) unlock(KeyOf(mission_ + 1, "isLocked"));
    unlock(KeyOf(mission_, level_, "isLocked"));
    keep(KeyOf(mission_, level_, "starsNumber"));
    keep(KeyOf(mission_, level_, "bestScore"));
    if (level_ < kLevels) unlock(KeyOf(mission_, level_ + 1, "isLocked"));
}

void DataManager::ResetGameData() {
    auto& preferences = GetWorld().System<Preferences>();
    for (const std::string& key : preferences.Keys())
        if (key.starts_with(kProgress)) preferences.Delete(key);
    preferences.Delete("TimeIncrement");
}

void DataManager::Close(bool passed) {
    if (closed_) return;
    closed_ = true;
    if (onClose.Empty()) return GetWorld().Unload(GetObject().GetScene());
    onClose.Raise(*this, GameType, passed);
}

}  // namespace Pipes
