#pragma once

#include "engine/core/Component.h"
#include "engine/math/Geometry.h"

namespace hub {

/// A piece of scenery that is made of several pictures and drawn as one: all that is below its object.
class SpriteGroup final : public engine::Component {
public:
    int sortingOrderOffset = 0;
    std::optional<int> fixedOrderLayer;  // set: whatever the room asks for

    void SetOrderingLayer(int layer);
    /// Where its lowest picture ends, and its highest one, in the world; without pictures 10000 and -10000.
    engine::Vec2 Bounds() const;
};

}  // namespace hub
