#pragma once

namespace engine {
class World;
}

namespace coding {

void AddScenes(engine::World& world);

}  // namespace coding
