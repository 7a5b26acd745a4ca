#include "app/Scenes.h"

#include "engine/core/World.h"
#include "ui/scenes/Gallery.h"

namespace app {

void AddScenes(engine::World& world) { world.AddRecipe("Gallery", {ui::BuildGallery}); }

}  // namespace app
