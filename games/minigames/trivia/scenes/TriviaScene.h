#pragma once

namespace engine {
class Scene;
}

namespace minigames::Trivia {

// One duel, three places: whom the child meets there, and what it looks like.

void BuildTheatre(engine::Scene& scene);
void BuildLaboratory(engine::Scene& scene);
void BuildPlanetarium(engine::Scene& scene);

/// All levels, one after another.
void BuildTriviaLevelCreator(engine::Scene& scene);

}  // namespace minigames::Trivia
