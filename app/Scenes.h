#pragma once

#include <string>

namespace engine {
class World;
}

namespace app {

/// Tells the world how to make each scene of the app.
void AddScenes(engine::World& world);
/// Whether this scene belongs to the app's own start. The others can also be started by themselves.
bool IsStart(const std::string& scene);

}  // namespace app
