#include "engine/show/Graphic.h"

#include "engine/core/World.h"

namespace engine {

bool Graphic::Covers(Vec2 point) const { return GetTransform().Bounds().Contains(point); }

void Graphic::NoteChange() const { GetWorld().NoteChange(); }

}  // namespace engine
