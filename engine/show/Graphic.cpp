#include "engine/show/Graphic.h"

#include "engine/core/World.h"

namespace engine {

bool Graphic::Covers(Vec2 point) const {
    const Rect bounds = GetTransform().Bounds();
    return Rect{bounds.x - touchMargin, bounds.y - touchMargin, bounds.width + 2 * touchMargin,
                bounds.height + 2 * touchMargin}
        .Contains(point);
}

void Graphic::NoteChange() const { GetWorld().NoteChange(); }

}  // namespace engine
