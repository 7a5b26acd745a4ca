#include "games/english/Scenes.h"

#include "engine/core/World.h"

namespace english {

void AddScenes(engine::World& world) {
    const auto look = [](auto build) {
        return engine::SceneRecipe{.build = build,
                                   .pictures = {"cat"},  // words and stages come with their games
                                   .sounds = {"english", "english-words"},
                                   .orientation = engine::Orientation::Landscape};
    };
    world.AddRecipe("English", look(&BuildEnglishScene));
    world.AddRecipe("EnglishBigButton", look(&BuildEnglishBigButtonScene));
}

}  // namespace english
