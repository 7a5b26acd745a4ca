#pragma once

#include "engine/math/Geometry.h"

namespace engine {
class Object;
class Particles;
}  // namespace engine

namespace ui {

/// Rays and a burst of confetti, to stand behind what was won. The confetti flies whenever it is switched on.
engine::Object& Celebration(engine::Object& parent);
/// The burst alone, over what was won.
engine::Object& Confetti(engine::Object& parent);

/// Small golden stars that burst from a place when they are played.
engine::Particles& StarBurst(engine::Object& parent, engine::Vec2 position);

}  // namespace ui
