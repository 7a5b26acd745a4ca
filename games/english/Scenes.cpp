#include "games/english/Scenes.h"

#include "engine/core/World.h"

namespace english {

void AddScenes(engine::World& world) {
    engine::SceneRecipe recipe{.build = BuildEnglishScene,
                               .pictures = {"cat"},  // words and stages come with their games
                               .sounds = {"english", "english-words"},
                               .orientation = engine::Orientation::Landscape};
    world.AddRecipe("English", recipe);
    recipe.build = BuildEnglishBigButtonScene;
    world.AddRecipe("EnglishBigButton", recipe);
}

}  // namespace english
