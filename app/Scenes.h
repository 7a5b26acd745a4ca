#pragma once

namespace engine {
class World;
}

namespace app {

/// Tells the world how to make each scene of the app.
void AddScenes(engine::World& world);

}  // namespace app
