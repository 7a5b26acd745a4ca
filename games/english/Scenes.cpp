#include "games/english/Scenes.h"

#include "engine/core/World.h"

namespace english {

void AddScenes(engine::World& world) {
    world.AddRecipe("English",
                    {.build = BuildEnglishScene,
                     .pictures = {"cat"},  // words and stages come with their games
                     .sounds = {"english", "english-words"},
                     .orientation = engine::Orientation::Landscape});
}

}  // namespace english
