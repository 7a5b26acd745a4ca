#pragma once

namespace engine {
class Object;
}

namespace ui {

/// Rays and a burst of confetti, to stand behind what was won. The confetti flies whenever it is switched on.
engine::Object& Celebration(engine::Object& parent);

}  // namespace ui
