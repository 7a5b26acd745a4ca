#include "shell/games/LevelFolder.h"

#include <algorithm>
#include <utility>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"

namespace shell {

std::vector<std::string> LevelsIn(engine::World& world, const std::string& folder) {
    std::vector<std::string> levels;
    for (const std::string& file : world.System<engine::Files>().List(world.System<engine::Folders>().content / folder))
        levels.push_back(folder + "/" + file.substr(0, file.find('.')));
    std::ranges::sort(levels, {}, [](const std::string& level) { return std::pair(level.size(), level); });
    return levels;
}

std::string LevelAt(engine::World& world, const std::string& folder, int place) {
    const auto levels = LevelsIn(world, folder);
    return levels.empty() ? folder : levels[std::size_t(place) % levels.size()];
}

}  // namespace shell
