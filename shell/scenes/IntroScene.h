#pragma once

namespace engine {
class Scene;
}

namespace shell {

/// The first scene of a cold start. Brings in the entry scene once the backend answers.
void BuildIntroScene(engine::Scene& scene);

}  // namespace shell
