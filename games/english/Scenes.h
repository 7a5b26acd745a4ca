#pragma once

namespace engine {
class Scene;
class World;
}  // namespace engine

namespace english {

void AddScenes(engine::World& world);

/// A lesson of the English games.
void BuildEnglishScene(engine::Scene& scene);

}  // namespace english
