#pragma once

namespace engine {
class Scene;
}

namespace Tinkerpaw {

void BuildTinkerpawScene(engine::Scene& scene);

}  // namespace Tinkerpaw
