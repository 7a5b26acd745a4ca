#pragma once

namespace engine {
class World;
}

namespace avatar {

void AddScenes(engine::World& world);

}  // namespace avatar
