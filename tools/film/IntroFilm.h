#pragma once

namespace engine {
class Scene;
}

namespace tools {

inline constexpr double kIntroSeconds = 10.5;

/// Quilly hops through the places of all subjects, and welcomes a child.
void BuildIntroFilm(engine::Scene& scene);

}  // namespace tools
