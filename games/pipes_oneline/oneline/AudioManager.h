#pragma once

#include "engine/core/Component.h"

namespace engine {
class Scene;
}
namespace foundation {
class SoundCaller;
}

namespace OneLine {

class AudioManager final : public engine::Component {
public:
    engine::Ref<foundation::SoundCaller> music, levelSuccess, grassMowSound, grassGrowBackSound;

private:
    void OnStart() override;
};

AudioManager& AddSounds(engine::Scene& scene);

}  // namespace OneLine
