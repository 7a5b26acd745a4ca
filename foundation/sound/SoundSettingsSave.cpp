#include "foundation/sound/SoundSettingsSave.h"

#include "foundation/settings/PreferencesController.h"

namespace foundation {

void SoundSettingsSave::Set(bool music, bool sound) {
    AppEventSystem::Invoke(EventID::LobbyFlow::MusicSettingChange, music);
    AppEventSystem::Invoke(EventID::LobbyFlow::SoundSettingChange, sound);
}

void SoundSettingsSave::SetForNow(bool music, bool sound) {
    isForNow_ = true;
    Set(music, sound);
    isForNow_ = false;
}

void SoundSettingsSave::OnStart() {
    UseKept();
    PreferencesController::OnCleared.Add(*this, &SoundSettingsSave::UseKept);
}

void SoundSettingsSave::UseKept() {
    SetForNow(PreferencesController::CheckMusicToggleStatus(), PreferencesController::CheckSoundToggleStatus());
}

void SoundSettingsSave::OnMusicSettingChange(bool on) {
    MusicOn = on;
    if (!isForNow_) PreferencesController::SaveMusicToggleStatus(on);
}

void SoundSettingsSave::OnSoundSettingChange(bool on) {
    SoundOn = on;
    if (!isForNow_) PreferencesController::SaveSoundToggleStatus(on);
}

}  // namespace foundation
