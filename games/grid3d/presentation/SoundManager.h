#pragma once

#include "engine/core/Component.h"

namespace foundation {
class GameVolume;
}

namespace grid3d {

/// The child's switches for the music and for all other sounds while this game is played, kept on the device. What the
/// app itself has switched off stays off.
class SoundManager final : public engine::Component {
public:
    engine::Ref<foundation::GameVolume> gameVolume;

    bool IsOn(bool isMusic) const { return isMusic ? isMusicOn_ : isSoundOn_; }
    void OnOff(bool isMusic, bool isOn);

private:
    void OnCreate() override;
    void ApplySwitches() const;

    bool isMusicOn_ = true, isSoundOn_ = true;
};

}  // namespace grid3d
