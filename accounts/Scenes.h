#pragma once

namespace engine {
class World;
}

namespace accounts {

void AddScenes(engine::World& world);

}  // namespace accounts
