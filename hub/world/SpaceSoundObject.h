#pragma once

#include "engine/core/Component.h"

namespace engine {
class Speaker;
}

namespace hub {

/// Music that belongs to a place of a room: full for a player who stands there, silent from some distance on. All music
/// of a room begins in the same moment, so that it stays together.
class SpaceSoundObject final : public engine::Component {
public:
    engine::Ref<engine::Speaker> source;
    engine::Ref<engine::Object> player;
    float reach = 0;  // units to the side; 0: it is heard everywhere

    void PlayAt(double deviceTime);
    void Stop();

private:
    void OnUpdate() override;
};

}  // namespace hub
