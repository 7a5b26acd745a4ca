#pragma once

#include <string>

namespace engine {
class App;
class World;
}  // namespace engine

namespace app {

/// Tells the world how to make each scene of the app.
void AddScenes(engine::World& world);
/// Begins to read what all screens use, on other threads.
void LoadFirstThings(engine::App& app);
/// Whether this scene belongs to the app's own start. The others can also be started by themselves.
bool IsStart(const std::string& scene);

}  // namespace app
