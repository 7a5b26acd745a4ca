#pragma once

namespace engine {
class World;
}

namespace minigames {

void AddScenes(engine::World& world);

}  // namespace minigames
