#pragma once

#include "engine/core/Component.h"

namespace engine {
class Scene;
}
namespace foundation {
class SoundCaller;
}

namespace Pipes {

class AudioClips final : public engine::Component {
public:
    using Slot = engine::Ref<foundation::SoundCaller>;
    Slot backgroundMusic, completed, lose, timerCountdown, timerLastSec, rotateEmpty, rotateFill;

    /// Of a piece, dry or full of water: softly, and each time a little different.
    void PlayRotate(bool isFilled);
    void PlayCountdown();
    void StopCountdown();

private:
    void OnStart() override;
};

AudioClips& AddSounds(engine::Scene& scene);

}  // namespace Pipes
