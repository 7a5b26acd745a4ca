#pragma once

#include "engine/math/Geometry.h"

namespace engine {

/// The smallest rectangle of whole pixels around another.
inline Rect WholePixels(const Rect& rect) {
    const float x = std::floor(rect.x), y = std::floor(rect.y);
    return {x, y, std::ceil(rect.Right()) - x, std::ceil(rect.Top()) - y};
}

/// The smallest rectangle around two others.
inline Rect Around(const Rect& a, const Rect& b) {
    const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.Right(), b.Right()) - x, std::max(a.Top(), b.Top()) - y};
}

}  // namespace engine
