#include "games/escaperoom/Scenes.h"

#include "engine/core/World.h"
#include "games/escaperoom/play/EscapeRoomManager.h"

namespace escaperoom {

void AddScenes(engine::World& world) {
    world.AddRecipe("AfraidLamp",
                    {.build = EscapeRoom::BuildLamp,
                     .pictures = {"escaperoom", "items", "lamp-ending", "lamp-1-west", "lamp-1-north", "lamp-1-north-2",
                                  "lamp-1-east", "lamp-2-west", "lamp-2-north", "lamp-2-north-2", "lamp-2-east",
                                  "lamp-zoom-drawing", "lamp-zoom-chest", "lamp-zoom-chest-2", "lamp-zoom-clockwork",
                                  "lamp-zoom-telescope", "lamp-zoom-telescope-2"},
                     .sounds = {"adventures", "lighthouse"},
                     .orientation = engine::Orientation::Landscape});
    world.AddRecipe("SleeplessWhale",
                    {.build = EscapeRoom::BuildWhale,
                     .pictures = {"escaperoom", "items", "whale-1-west", "whale-1-north", "whale-1-east",
                                  "whale-1-east-2", "whale-2-west", "whale-2-north", "whale-2-north-2",
                                  "whale-2-north-3", "whale-2-east", "whale-zoom-book", "whale-zoom-volumes"},
                     .sounds = {"adventures", "whale"},
                     .orientation = engine::Orientation::Landscape});
}

}  // namespace escaperoom
