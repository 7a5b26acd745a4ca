#include "foundation/sound/SoundSettingsButtonVisuals.h"

#include "engine/show/Picture.h"
#include "foundation/sound/SoundSettingsSave.h"

namespace foundation {

void SoundSettingsButtonVisuals::OnStart() {
    musicON_ = SoundSettingsSave::MusicOn;
    soundON_ = SoundSettingsSave::SoundOn;
    Show();
}

void SoundSettingsButtonVisuals::OnMusicSettingChange(bool on) {
    musicON_ = on;
    Show();
}

void SoundSettingsButtonVisuals::OnSoundSettingChange(bool on) {
    soundON_ = on;
    Show();
}

void SoundSettingsButtonVisuals::Show() { button->SetSprite(musicON_ || soundON_ ? onSprite : offSprite); }

}  // namespace foundation
