#pragma once

namespace engine {
class Scene;
}

namespace hub {

/// The world between the lessons, as a part of the main scene. Hidden at first.
void BuildSpaces(engine::Scene& scene);

}  // namespace hub
