#pragma once

namespace engine {
class Scene;
}

namespace minigames::FallingObjects {

class FallingObjectsAudio;

FallingObjectsAudio& AddSounds(engine::Scene& scene);

}  // namespace minigames::FallingObjects
