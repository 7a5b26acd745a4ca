#pragma once

namespace engine {
class World;
}

namespace grid3d {

void AddScenes(engine::World& world);

}  // namespace grid3d
