#pragma once

namespace engine {
class Scene;
}

namespace shell {

/// An explanation by itself: that of the lesson that is named as the level, such as "Math-1-2".
void BuildExplanationScene(engine::Scene& scene);

}  // namespace shell
