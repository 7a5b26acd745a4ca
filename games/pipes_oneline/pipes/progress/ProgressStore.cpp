#include "games/pipes_oneline/pipes/progress/ProgressStore.h"

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Preferences.h"
#include "games/pipes_oneline/pipes/progress/MissionsBinary.h"
#include "games/pipes_oneline/pipes/progress/MissionsXml.h"

namespace Pipes {
using namespace engine;
namespace {

constexpr std::size_t kLargestFile = 1 << 20;

const std::string kProgress = "PipesMissions", kTimeIncrement = "TimeIncrement";

std::string KeyOf(int mission, const std::string& what) { return kProgress + std::to_string(mission) + "_" + what; }
std::string KeyOf(int mission, int level, const std::string& what) {
    return KeyOf(mission, "PipesLevels" + std::to_string(level) + "_" + what);
}

}  // namespace

void ProgressStore::InitGameData(std::vector<MissionData> sceneMissionsData) {
    missions_ = std::move(sceneMissionsData);
    if (method_ == SerializationMethod::PLAYER_PREFS) return LoadPreferences();
    const auto kept = LoadFile().value_or(std::vector<MissionData>());
    bool needsToSaveNewData = false;
    for (MissionData& mission : missions_) {
        const MissionData* known = FindById(kept, mission.ID);
        if (known && known->levelsData.size() == mission.levelsData.size())
            mission = *known;
        else
            needsToSaveNewData = true;
    }
    if (needsToSaveNewData) SaveFile();
}

void ProgressStore::SaveWin(int mission, int level) {
    MissionData* won = FindById(missions_, mission);
    if (!won) return;
    if (LevelData* next = FindById(won->levelsData, level + 1)) next->isLocked = false;
    if (level == int(won->levelsData.size())) {
        won->isFinished = true;
        if (MissionData* next = FindById(missions_, mission + 1)) next->isLocked = false;
    }
    method_ == SerializationMethod::PLAYER_PREFS ? SavePreferences(mission, level) : SaveFile();
}

void ProgressStore::ResetGameData() {
    for (MissionData& mission : missions_) {
        mission.isLocked = method_ != SerializationMethod::PLAYER_PREFS && mission.ID != 1;
        mission.isFinished = false;
        for (LevelData& level : mission.levelsData) level = {.ID = level.ID, .isLocked = level.ID != 1};
    }
    method_ == SerializationMethod::PLAYER_PREFS ? ResetPreferences() : SaveFile();
}

// Files.

std::filesystem::path ProgressStore::SavePath() const {
    return world_.System<Folders>().data / (method_ == SerializationMethod::BINARY ? "pipes.bin" : "pipes.xml");
}

std::optional<std::vector<MissionData>> ProgressStore::LoadFile() const {
    Files& files = world_.System<Files>();
    if (!files.Exists(SavePath())) return std::nullopt;
    const auto read = method_ == SerializationMethod::BINARY ? ReadMissionsBinary : ReadMissionsXml;
    const auto bytes = files.Read(SavePath(), kLargestFile);
    const auto missions = bytes ? read(*bytes) : std::nullopt;
    if (!missions) files.KeepAside(SavePath());
    return missions;
}

void ProgressStore::SaveFile() const {
    const auto write = method_ == SerializationMethod::BINARY ? WriteMissionsBinary : WriteMissionsXml;
    world_.System<Files>().SaveSoon(SavePath(), write(missions_));
}

// Preferences.

void ProgressStore::LoadPreferences() {
    const auto& preferences = world_.System<Preferences>();
    const auto isLocked = [&](const std::string& key, bool before) { return preferences.GetInt(key, before) == 1; };
    for (MissionData& mission : missions_) {
        mission.isLocked = isLocked(KeyOf(mission.ID, "isLocked"), mission.isLocked);
        mission.isFinished = preferences.GetInt(KeyOf(mission.ID, "isFinished")) == 1;
        for (LevelData& level : mission.levelsData) {
            level.isLocked = isLocked(KeyOf(mission.ID, level.ID, "isLocked"), level.isLocked);
            const int stars = preferences.GetInt(KeyOf(mission.ID, level.ID, "starsNumber"));
            level.starsNumber = stars >= 0 && stars <= 3 ? StarsNumber(stars) : StarsNumber::ZERO;
            level.bestScore = preferences.GetInt(KeyOf(mission.ID, level.ID, "bestScore"), level.bestScore);
        }
    }
}

/// Only what a win in this level can have changed.
void ProgressStore::SavePreferences(int mission, int level) const {
    auto& preferences = world_.System<Preferences>();
    for (const MissionData& one : missions_)
        if (one.ID == mission || one.ID == mission + 1) preferences.SetInt(KeyOf(one.ID, "isLocked"), one.isLocked);
    const MissionData& won = *FindById(missions_, mission);
    if (won.isFinished) preferences.SetInt(KeyOf(mission, "isFinished"), 1);
    for (const LevelData& one : won.levelsData) {
        if (one.ID == level || one.ID == level + 1)
            preferences.SetInt(KeyOf(mission, one.ID, "isLocked"), one.isLocked);
        if (one.ID != level) continue;
        preferences.SetInt(KeyOf(mission, level, "starsNumber"), int(one.starsNumber));
        preferences.SetInt(KeyOf(mission, level, "bestScore"), one.bestScore);
    }
}

void ProgressStore::ResetPreferences() {
    auto& preferences = world_.System<Preferences>();
    for (const std::string& key : preferences.Keys())
        if (key.starts_with(kProgress)) preferences.Delete(key);
    preferences.Delete(kTimeIncrement);
}

}  // namespace Pipes
