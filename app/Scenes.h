#pragma once

#include <string>

#include "engine/draw/Pictures.h"

namespace engine {
class App;
struct Folders;
class World;
}  // namespace engine

namespace app {

/// Tells the world how to make each scene of the app.
void AddScenes(engine::World& world);
/// Begins to read what all screens use, on other threads. The pictures among it can be begun before there is an app.
engine::Pictures::Readings ReadFirstPictures(const engine::Folders& folders);
void LoadFirstThings(engine::App& app, engine::Pictures::Readings pictures = {});
/// Whether this scene belongs to the app's own start. The others can also be started by themselves.
bool IsStart(const std::string& scene);

}  // namespace app
