#include "engine/show/Camera.h"

#include "engine/core/Transform.h"

namespace engine {

Affine Camera::ToScreen(Vec2 screen) const {
    const Rect port{view.x * screen.x, view.y * screen.y, view.width * screen.x, view.height * screen.y};
    const float pixels = std::min(port.height / height, width > 0 ? port.width / width : port.height / height);
    return Affine::Placed(port.Center(), 0, {pixels, pixels}) * GetTransform().ToWorld().Inverse();
}

}  // namespace engine
