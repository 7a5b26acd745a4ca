#pragma once

namespace engine {
class World;
}

namespace tilematch {

void AddScenes(engine::World& world);

}  // namespace tilematch
