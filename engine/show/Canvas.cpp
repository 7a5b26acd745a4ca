#include "engine/show/Canvas.h"

#include "engine/core/Transform.h"

namespace engine {

void Canvas::FitTo(Vec2 screen) { GetTransform().SetSize(screen / PixelsPerUnit(screen)); }

}  // namespace engine
