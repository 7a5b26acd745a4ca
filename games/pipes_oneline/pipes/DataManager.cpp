#include "games/pipes_oneline/pipes/DataManager.h"

#include <array>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "foundation/log/Logger.h"

namespace Pipes {
using namespace engine;

const Theme& ThemeOf(int mission) {
    static const std::array<Theme, kMissions> themes{
        {{"bath", "Pipes.Bath", 80}, {"garden", "Pipes.Garden", 100}, {"island", "Pipes.Island", 120}}};
    return themes[std::size_t(mission) - 1];
}

void DataManager::OnCreate() {
    std::vector<MissionData> missions;
    for (int mission = 1; mission <= kMissions; ++mission) {
        missions.push_back({.ID = mission, .isLocked = false});
        for (int level = 1; level <= kLevels; ++level)
            missions.back().levelsData.push_back({.ID = level, .isLocked = level > 1});
    }
    progress_.emplace(GetWorld(), SerializationMethod::PLAYER_PREFS);
    progress_->InitGameData(std::move(missions));

    DailyPuzzle::OnCreate();
}

void DataManager::OnStart() {
    const int index = (shell::DailyLevel(GetWorld(), "PipesGame") - 1) % (kMissions * kLevels);
    mission_ = index / kLevels + 1;
    level_ = index % kLevels + 1;
    DailyPuzzle::OnStart();
}

std::optional<Level> DataManager::LoadLevel() const {
    const std::string name = "Mission_" + std::to_string(mission_) + ".txt";
    const auto text = GetWorld().System<Files>().Read(GetWorld().System<Folders>().content / "Data/Pipes" / name);
    const auto levels = text ? ReadLevels(*text) : std::nullopt;
    if (levels && std::size_t(level_) <= levels->size()) return (*levels)[std::size_t(level_) - 1];
    foundation::Logger::LogError(this, name + " has no level " + std::to_string(level_) + ".");
    return std::nullopt;
}

void DataManager::Select(int mission, int level) {
    mission_ = mission;
    level_ = level;
}

}  // namespace Pipes
