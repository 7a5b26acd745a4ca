#pragma once

namespace engine {
class Scene;
}

namespace OneLine {

void BuildOneLineScene(engine::Scene& scene);

}  // namespace OneLine
