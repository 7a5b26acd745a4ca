#include "games/escaperoom/Scenes.h"

#include "engine/core/World.h"
#include "games/escaperoom/play/EscapeRoomManager.h"

namespace escaperoom {

void AddScenes(engine::World& world) {
    world.AddRecipe("AfraidLamp",
                    {.build = EscapeRoom::BuildLamp,
                     .pictures = {"escaperoom"},  // those of a wall come when a child turns to it
                     .sounds = {"adventures", "lighthouse"},
                     .orientation = engine::Orientation::Landscape});
    world.AddRecipe("SleeplessWhale",
                    {.build = EscapeRoom::BuildWhale,
                     .pictures = {"escaperoom"},
                     .sounds = {"adventures", "whale"},
                     .orientation = engine::Orientation::Landscape});
}

}  // namespace escaperoom
