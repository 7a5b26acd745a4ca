#pragma once

#include <utility>
#include <vector>

#include "engine/core/Random.h"

namespace tilematch {

/// Every order is as likely as any other.
template <class T>
void Shuffle(std::vector<T>& things, engine::Random& random) {
    for (int left = int(things.size()); left > 1; --left) std::swap(things[left - 1], things[random.Whole(0, left)]);
}

}  // namespace tilematch
