#pragma once

#include "engine/math/Geometry.h"

namespace engine {

/// The machine has no graphics card that helps, and its processor draws.
bool IsSoftwareDriver();

/// The driver changes nothing outside of these whole pixels until it is told otherwise.
void LimitDrawingTo(const Rect& pixels);

}  // namespace engine
