#pragma once

#include <vector>

#include "games/pipes_oneline/oneline/levels/LevelText.h"

namespace OneLine {

/// Returns the same for two lawns that a child would take for one: identical, mirrored or rotated.
std::vector<int> LikenessOf(const Level& level);

}  // namespace OneLine
