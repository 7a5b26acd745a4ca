#pragma once

namespace engine {
class Scene;
class World;
}  // namespace engine

namespace english {

void AddScenes(engine::World& world);

/// A lesson of the English games.
void BuildEnglishScene(engine::Scene& scene);
/// The same, with one big button for all words of the song.
void BuildEnglishBigButtonScene(engine::Scene& scene);

}  // namespace english
