#pragma once

namespace engine {
class World;
}

namespace shell {

void AddScenes(engine::World& world);

}  // namespace shell
