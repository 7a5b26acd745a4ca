#pragma once

namespace engine {
class Scene;
}

namespace shell {

/// The covers behind which screens change. Stays loaded for the whole run.
void BuildScreenSwapperScene(engine::Scene& scene);

}  // namespace shell
