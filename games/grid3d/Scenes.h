#pragma once

namespace engine {
class Scene;
class World;
}  // namespace engine

namespace grid3d {

void AddScenes(engine::World& world);
/// The scene of a whole lesson.
void BuildGlimmer(engine::Scene& scene);

}  // namespace grid3d
