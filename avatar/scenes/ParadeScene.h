#pragma once

namespace engine {
class Scene;
}

namespace avatar {

/// Children of all kinds, to look at what the kit can do.
void BuildParadeScene(engine::Scene& scene);

}  // namespace avatar
