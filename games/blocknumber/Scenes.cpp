#include "games/blocknumber/Scenes.h"

#include "engine/core/World.h"
#include "games/blocknumber/scenes/SumfallScene.h"

namespace blocknumber {

void AddScenes(engine::World& world) {
    engine::SceneRecipe game{
        .build = BuildSumfallScene,
        .pictures = {"blocks", "badger", "badger-moments", "forest", "forest-backdrop", "cave", "cave-backdrop"},
        .sounds = {"numbers"},
        .orientation = engine::Orientation::Landscape};
    world.AddRecipe("Sumfall", game);
    game.build = BuildSumfallEditorScene;
    world.AddRecipe("SumfallEditor", game);
}

}  // namespace blocknumber
