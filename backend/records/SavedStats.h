#pragma once

#include <string>
#include <vector>

#include "engine/data/OrderedMap.h"

namespace backend {

/// A child's stats as the server keeps them.
struct SavedStats {
    std::vector<std::string> flags;  // the raised ones
    engine::OrderedMap<std::string, int> values;
};

}  // namespace backend
