#pragma once

#include <stdexcept>
#include <string>

namespace levels {

/// Names the line of the map.
struct LevelError : std::runtime_error {
    using runtime_error::runtime_error;
};

/// Turns the map of a level of the number game, as content/README.md tells, into the file that the game reads. The
/// solution goes along for the tests.
std::string MakeNumberLevel(const std::string& map);

}  // namespace levels
