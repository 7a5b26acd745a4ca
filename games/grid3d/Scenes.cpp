#include "games/grid3d/Scenes.h"

#include "engine/core/World.h"
#include "games/grid3d/flow/ProgressTracker.h"
#include "games/grid3d/presentation/GlimmerSounds.h"

namespace grid3d {

void BuildGlimmer(engine::Scene& scene) {
    auto& tracker = scene.Add("ProgressTracker").Add<ProgressTracker>();
    tracker.sounds = scene.Add("Sounds").Add<GlimmerSounds>();
}

void AddScenes(engine::World& world) {
    world.AddRecipe("Glimmer", {.build = BuildGlimmer,
                                .pictures = {"robot-board"},
                                .sounds = {"robot"},
                                .orientation = engine::Orientation::Landscape});
}

}  // namespace grid3d
