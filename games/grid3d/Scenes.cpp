#include "games/grid3d/Scenes.h"

#include "engine/core/World.h"
#include "games/grid3d/flow/ProgressTracker.h"

namespace grid3d {

void AddScenes(engine::World& world) {
    world.AddRecipe("Glimmer",
                    {.build = [](engine::Scene& scene) { scene.Add("ProgressTracker").Add<ProgressTracker>(); },
                     .pictures = {"robot-board"},
                     .orientation = engine::Orientation::Landscape});
}

}  // namespace grid3d
