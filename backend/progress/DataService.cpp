#include "backend/progress/DataService.h"

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "foundation/log/Logger.h"
#include "foundation/log/StopWatch.h"

namespace backend {

using foundation::Logger;

DataService::DataService(engine::World& world)
    : data(Load(world.System<engine::Files>(), world.System<engine::Folders>())) {}

GameData DataService::Load(engine::Files& files, const engine::Folders& folders) const {
    constexpr char kName[] = "GameData.db";
    const foundation::StopWatch watch("[DataService] Initialize");
    const auto copy = files.Read(folders.data / kName);
    for (const auto& database : {files.Read(folders.content / kName), copy}) {
        if (!database) continue;
        try {
            GameData tables = GameData::Read(*database);
            if (database != copy) files.SaveSoon(folders.data / kName, *database);
            return tables;
        } catch (const std::exception& error) {
            Logger::LogError(this, std::string(kName) + " can't be read: " + error.what());
        }
    }
    Logger::LogError(this, "Without " + std::string(kName) + " there is nothing to earn.");
    return {};
}

}  // namespace backend
