#pragma once

namespace engine {
class Scene;
}

namespace shell {

void BuildMainScene(engine::Scene& scene);

}  // namespace shell
