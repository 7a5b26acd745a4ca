#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

/// Tells the world how to make each scene of the app.
void AddScenes(engine::World& world);
/// Whether this scene begins the app's own start. Others can also be started by themselves, without a server.
bool NeedsBackend(const std::string& scene);

}  // namespace app
