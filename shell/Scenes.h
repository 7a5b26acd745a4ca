#pragma once

namespace engine {
class World;
}

namespace shell {

void AddScenes(engine::World& world);
/// After all folders have given their parts of it.
void AddMainScene(engine::World& world);

}  // namespace shell
