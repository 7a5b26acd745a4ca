#include "foundation/developer/ResetSceneTool.h"

#include "engine/core/World.h"

namespace foundation {

void ResetSceneTool::ReloadScene() {
    engine::World& world = GetWorld();
    engine::Scene& scene = world.ActiveScene();
    if (world.Load(scene.Name())) world.Unload(scene);  // in this order, so that its pictures stay in memory
}

}  // namespace foundation
