#include "foundation/sound/SoundSettingsContextSwitch.h"

#include "foundation/sound/SoundSettingsSave.h"

namespace foundation {

void SoundSettingsContextSwitch::SwitchContext(bool music, bool sound) {
    if (inEffect_) return;
    inEffect_ = true;
    musicON_ = SoundSettingsSave::MusicOn;
    soundON_ = SoundSettingsSave::SoundOn;
    SoundSettingsSave::SetForNow(music, sound);
}

void SoundSettingsContextSwitch::ReturnFromContext() {
    if (!inEffect_) return;
    inEffect_ = false;
    SoundSettingsSave::Set(musicON_, soundON_);
}

}  // namespace foundation
