#pragma once

#include "foundation/sound/SoundSettingsListener.h"

namespace engine {
class Button;
class Toggle;
}  // namespace engine
namespace ui {
class Popup;
}

namespace foundation {

/// The two switches for music and sound effects, in a popup of their own.
class SoundSettingsPanel final : public SoundSettingsListener {
public:
    engine::Ref<engine::Toggle> musicToggle, soundToggle;
    engine::Ref<ui::Popup> popup;  // none: they are always seen
    engine::Ref<engine::Button> showButton;

    void TurnOffPanel();

private:
    void OnStart() override;
    void OnMusicSettingChange(bool on) override;
    void OnSoundSettingChange(bool on) override;
};

}  // namespace foundation
