#pragma once

#include <functional>
#include <string>

#include "engine/data/JsonForward.h"

namespace engine {
class World;
}

namespace shell {

/// Reads the level "Games_Data/Maze/Levels/planets", that .json file of the content folder. `read` takes what it needs
/// and may throw engine::Json::exception for what is missing. False, and an error in the log, for a level that is
/// missing or broken.
bool ReadLevelFile(engine::World& world, const std::string& name, const std::function<void(const engine::Json&)>& read);

}  // namespace shell
