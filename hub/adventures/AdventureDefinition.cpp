#include "hub/adventures/AdventureDefinition.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "foundation/log/Logger.h"

namespace hub {
using namespace engine;

OrderedMap<std::string, AdventureDefinition> ReadAdventures(World& world) {
    OrderedMap<std::string, AdventureDefinition> adventures;
    const auto file = world.System<Files>().Read(world.System<Folders>().content / "hub/adventures.json");
    const auto table = file ? ParseJson(*file) : std::nullopt;
    try {
        for (const auto& [scene, adventure] : table.value().items())
            adventures[scene] = {adventure.at("picture"), adventure.at("gems")};
    } catch (const std::exception& mistake) {
        foundation::Logger::LogError("hub::AdventureDefinition",
                                     "The adventures can't be read: " + std::string(mistake.what()));
    }
    return adventures;
}

bool HasAdventures(World& world) {
    const auto adventures = ReadAdventures(world);
    return std::ranges::any_of(adventures, [&](const auto& adventure) { return world.HasRecipe(adventure.first); });
}

}  // namespace hub
