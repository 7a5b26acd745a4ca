#pragma once

#include "engine/core/Component.h"
#include "engine/math/Geometry.h"

namespace engine {

/// Shows the part of the world around its object: everything that is on no canvas.
class Camera final : public Component {
public:
    // The part of the world that is always seen. A view of another shape shows more on two sides.
    float width = 0, height = 10;
    int order = 0;          // higher ones draw later
    Rect view{0, 0, 1, 1};  // the part of the screen that it fills, as fractions

    Affine ToScreen(Vec2 screen) const;
    Vec2 ToWorld(Vec2 screenPoint, Vec2 screen) const { return ToScreen(screen).Inverse() * screenPoint; }
};

}  // namespace engine
