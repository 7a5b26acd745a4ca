#pragma once

namespace engine {
class Object;
}

namespace ui {

/// Rays and a burst of confetti, to stand behind what was won. The confetti flies whenever it is switched on.
engine::Object& Celebration(engine::Object& parent);
/// The burst alone, over what was won.
engine::Object& Confetti(engine::Object& parent);

}  // namespace ui
