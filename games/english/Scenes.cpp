#include "games/english/Scenes.h"

#include "engine/core/World.h"

namespace english {

void AddScenes(engine::World& world) {
    world.AddRecipe("English",
                    {.build = BuildEnglishScene,
                     .pictures = {"cat", "english-words", "english-table", "english-stage", "english-playground"},
                     .sounds = {"english", "english-words"},
                     .orientation = engine::Orientation::Landscape});
}

}  // namespace english
