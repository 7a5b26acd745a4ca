#pragma once

namespace engine {
class World;
}

namespace blocknumber {

void AddScenes(engine::World& world);

}  // namespace blocknumber
