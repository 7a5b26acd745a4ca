#pragma once

namespace engine {
class World;
}

namespace hub {

void AddScenes(engine::World& world);

}  // namespace hub
