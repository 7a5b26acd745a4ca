#pragma once

#include "engine/core/Component.h"

namespace grid3d {

/// The child's switches for this game's music and its other sounds, kept on the device. What the app itself has
/// switched off stays off.
class SoundManager final : public engine::Component {
public:
    bool IsOn(bool isMusic) const { return isMusic ? isMusicOn_ : isSoundOn_; }
    void OnOff(bool isMusic, bool isOn);

private:
    void OnCreate() override;
    void Show(bool isMusic);

    bool isMusicOn_ = true, isSoundOn_ = true;
};

}  // namespace grid3d
