#include "games/english/Scenes.h"

#include "engine/core/World.h"

namespace english {

void AddScenes(engine::World& world) {
    for (const auto& [name, build] :
         {std::pair{"English", &BuildEnglishScene}, {"EnglishBigButton", &BuildEnglishBigButtonScene}})
        world.AddRecipe(name, {.build = build,
                               .pictures = {"cat"},  // words and stages come with their games
                               .sounds = {"english", "english-words"},
                               .orientation = engine::Orientation::Landscape});
}

}  // namespace english
