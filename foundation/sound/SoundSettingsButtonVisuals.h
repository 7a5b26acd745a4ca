#pragma once

#include <string>

#include "foundation/sound/SoundSettingsListener.h"

namespace engine {
class Picture;
}

namespace foundation {

/// Shows on a button whether anything can be heard.
class SoundSettingsButtonVisuals final : public SoundSettingsListener {
public:
    engine::Ref<engine::Picture> button;  // its sign
    std::string onSprite = "ui/speaker", offSprite = "ui/speaker-off";

private:
    void OnStart() override;
    void OnMusicSettingChange(bool on) override;
    void OnSoundSettingChange(bool on) override;
    void Show();

    bool musicON_ = true, soundON_ = true;
};

}  // namespace foundation
