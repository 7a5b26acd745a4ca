#pragma once

namespace engine {
class World;
}

namespace escaperoom {

void AddScenes(engine::World& world);

}  // namespace escaperoom
