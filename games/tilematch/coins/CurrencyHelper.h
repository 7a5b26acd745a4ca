#pragma once

#include <string>

namespace tilematch {

/// An amount in three digits at the most: 999, 1.5K, 12.3K, 1.23M. It never seems larger than it is.
std::string FormatAmount(int value);

}  // namespace tilematch
