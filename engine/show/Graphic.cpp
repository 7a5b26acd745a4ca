#include "engine/show/Graphic.h"

#include "engine/core/World.h"

namespace engine {

Rect Graphic::TouchArea() const {
    const Rect bounds = GetTransform().Bounds();
    const float x = std::max(touchMargin, (touchSize - bounds.width) / 2);
    const float y = std::max(touchMargin, (touchSize - bounds.height) / 2);
    return {bounds.x - x, bounds.y - y, bounds.width + 2 * x, bounds.height + 2 * y};
}

void Graphic::NoteChange() const { GetWorld().NoteChange(); }

}  // namespace engine
