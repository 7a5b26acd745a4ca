#include "hub/robots/RobotsRecipes.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "foundation/log/Logger.h"

namespace hub {
using namespace engine;

RobotsRecipes::RobotsRecipes(World& world) {
    const auto file = world.System<Files>().Read(world.System<Folders>().content / "hub/robots.json");
    const auto table = file ? ParseJson(*file) : std::nullopt;
    try {
        for (const Json& each : table.value()) {
            const std::string name = each.at("name");
            Robot robot{.index = int(robots.size()) + 1,
                        .name = name,
                        .face = name + "-" + each.at("face").get<std::string>(),
                        .tiltsWhenMoving = each.value("tilts", false),
                        .isFlying = each.value("flies", false)};
            for (const auto& [part, numbers] : each.at("parts").items())
                robot.parts.push_back({name + "-" + part, numbers.at(0), numbers.at(1)});
            allParts.insert(allParts.end(), robot.parts.begin(), robot.parts.end());
            robots.push_back(std::move(robot));
        }
    } catch (const std::exception& mistake) {
        foundation::Logger::LogError("hub::RobotsRecipes", "The robots can't be read: " + std::string(mistake.what()));
    }
    std::ranges::stable_sort(allParts, {}, &Part::expToGetThePart);
}

}  // namespace hub
