#pragma once

namespace engine {
class Scene;
}

namespace foundation {

/// Sees to it that the sound settings and the mute are in effect from this scene on, for the rest of the run.
void AddSoundSettings(engine::Scene& scene);

}  // namespace foundation
