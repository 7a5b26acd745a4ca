#include "app/Scenes.h"

#include "app/scenes/Gallery.h"
#include "engine/core/World.h"

namespace app {

void AddScenes(engine::World& world) { world.AddRecipe("Gallery", {BuildGallery}); }

}  // namespace app
