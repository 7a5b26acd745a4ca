#pragma once

#include <string>

#include "engine/data/OrderedMap.h"

namespace backend {

using Counts = engine::OrderedMap<std::string, int>;  // stats that aren't flags, by name

/// A child may have played here, unknown to the server, and on another device. Gives each count that there is here with
/// the better result of both. Days in a row are those of the later day, even when there were more before.
Counts JoinCounts(const Counts& here, const Counts& onServer);

}  // namespace backend
