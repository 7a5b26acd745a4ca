#pragma once

#include "engine/core/Object.h"

namespace engine {

/// The object or component that a tween changes, or whose callbacks it runs. The tween ends silently with it.
struct TweenOwner {
    LifeId life, object;

    TweenOwner(const Object& owner) : life(owner.Life()), object(owner.Life()) {}
    TweenOwner(const Component& owner) : life(owner.Life()), object(owner.GetObject().Life()) {}
    TweenOwner(LifeId life, LifeId object) : life(life), object(object) {}
};

}  // namespace engine
