#include "engine/show/Camera.h"

#include "engine/core/Transform.h"

namespace engine {

Affine Camera::ToScreen(Vec2 screen) const {
    const Rect port{view.x * screen.x, view.y * screen.y, view.width * screen.x, view.height * screen.y};
    return Affine::Placed(port.Center(), 0, Vec2{1, 1} * (port.height / height)) * GetTransform().ToWorld().Inverse();
}

}  // namespace engine
