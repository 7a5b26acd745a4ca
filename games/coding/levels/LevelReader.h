#pragma once

#include <stdexcept>
#include <string>

#include "games/coding/levels/LevelData.h"

namespace Tinkerpaw {

/// A level's file is broken; says where and why.
struct LevelError final : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Reads the text of a level's file. Throws LevelError.
LevelData ReadLevel(const std::string& name, const std::string& text);

}  // namespace Tinkerpaw
