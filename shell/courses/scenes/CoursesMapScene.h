#pragma once

namespace engine {
class Scene;
}

namespace shell {

/// Hidden at first.
void BuildCoursesMap(engine::Scene& scene);

}  // namespace shell
