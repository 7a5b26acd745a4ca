#pragma once

#include <utility>
#include <vector>

#include "engine/core/Random.h"

namespace engine {

/// Every order is as likely as any other.
template <class T>
void Shuffle(std::vector<T>& things, Random& random) {
    for (std::size_t left = things.size(); left > 1; --left)
        std::swap(things[left - 1], things[std::size_t(random.Whole(0, int(left)))]);
}

}  // namespace engine
