#pragma once

#include <string>

#include "engine/data/OrderedMap.h"

namespace kivo {

/// Of a reply, by their names as they were received. Upper and lower case differ.
using Headers = engine::OrderedMap<std::string, std::string>;

}  // namespace kivo
