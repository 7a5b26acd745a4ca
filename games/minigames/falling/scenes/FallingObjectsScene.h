#pragma once

namespace engine {
class Scene;
}

namespace minigames::FallingObjects {

void BuildFallingObjectsScene(engine::Scene& scene);

}  // namespace minigames::FallingObjects
