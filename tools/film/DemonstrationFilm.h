#pragma once

namespace engine {
class Scene;
}

namespace tools {

inline constexpr double kDemonstrationSeconds = 14.5;

/// For a parent who is asked to join: a finger counts things in a lesson, and Quilly is glad. Upright, without words,
/// and without music: that of the page goes on.
void BuildDemonstrationFilm(engine::Scene& scene);

}  // namespace tools
