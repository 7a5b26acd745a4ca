#pragma once

namespace engine {
class Scene;
}

namespace tilematch {

void BuildTileMatchScene(engine::Scene& scene);

}  // namespace tilematch
