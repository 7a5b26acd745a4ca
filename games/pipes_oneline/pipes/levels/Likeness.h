#pragma once

#include <vector>

#include "games/pipes_oneline/pipes/levels/PipeLevel.h"

namespace Pipes {

/// The ways of the water in the solution: the same for two levels that are solved alike or mirrored.
std::vector<int> LikenessOf(const Level& level);

}  // namespace Pipes
