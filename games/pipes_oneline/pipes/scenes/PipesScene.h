#pragma once

namespace engine {
class Scene;
}

namespace Pipes {

void BuildPipesScene(engine::Scene& scene);

}  // namespace Pipes
