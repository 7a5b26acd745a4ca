#include "games/coding/levels/LevelData.h"

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "foundation/log/Logger.h"
#include "games/coding/levels/LevelReader.h"

namespace Tinkerpaw {

std::optional<LevelData> LevelData::Load(engine::World& world, const std::string& path) {
    const auto complain = [&](const std::string& what) {
        foundation::Logger::LogError("Tinkerpaw::LevelData", path + ".txt: " + what);
        return std::nullopt;
    };
    const auto text = world.System<engine::Files>().Read(world.System<engine::Folders>().content / (path + ".txt"));
    if (!text) return complain("is missing");
    try {
        return ReadLevel(path.substr(path.rfind('/') + 1), *text);
    } catch (const LevelError& error) {
        return complain(error.what());
    }
}

}  // namespace Tinkerpaw
