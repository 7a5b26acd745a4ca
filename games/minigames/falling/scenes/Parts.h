#pragma once

#include <string>

#include "engine/core/Object.h"

namespace minigames::FallingObjects {

/// The world is measured in units of 108 pixels, so that ten fill the height of a wide screen. Pictures below an object
/// of this scale keep their own size.
inline constexpr float kPixel = 1 / 108.f;

/// An object whose parts are measured in pixels.
engine::Object& AddPixels(engine::Object& parent, const std::string& name);

}  // namespace minigames::FallingObjects
