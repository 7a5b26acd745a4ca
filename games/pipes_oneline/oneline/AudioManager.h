#pragma once

#include "engine/core/Component.h"

namespace engine {
class Picture;
class Scene;
}  // namespace engine
namespace foundation {
class SoundCaller;
}

namespace OneLine {

/// The sounds of the lawn. The child can switch them off, which holds until they are switched on again, and for this
/// game only.
class AudioManager final : public engine::Component {
public:
    engine::Ref<foundation::SoundCaller> music, levelSuccess, place, grassMowSound, grassGrowBackSound;
    engine::Ref<engine::Picture> soundSign;  // on the button that switches them

    void ChangeSoundStatus();

private:
    void OnStart() override;
    void OnDestroy() override;
    bool HasSound() const;
    void ShowSoundStatus();
};

AudioManager& AddSounds(engine::Scene& scene);

}  // namespace OneLine
