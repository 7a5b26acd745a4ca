#pragma once

namespace engine {
class Scene;
}

namespace shell {

void BuildOpeningPanelScene(engine::Scene& scene);

}  // namespace shell
