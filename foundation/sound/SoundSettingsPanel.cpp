#include "foundation/sound/SoundSettingsPanel.h"

#include "engine/widgets/Button.h"
#include "engine/widgets/Toggle.h"
#include "foundation/sound/SoundSettingsSave.h"
#include "ui/Popup.h"

namespace foundation {

void SoundSettingsPanel::OnStart() {
    OnMusicSettingChange(SoundSettingsSave::MusicOn);
    OnSoundSettingChange(SoundSettingsSave::SoundOn);
    musicToggle->onChange.Add(*this,
                              [](bool on) { AppEventSystem::Invoke(EventID::LobbyFlow::MusicSettingChange, on); });
    soundToggle->onChange.Add(*this,
                              [](bool on) { AppEventSystem::Invoke(EventID::LobbyFlow::SoundSettingChange, on); });
    if (showButton && popup) showButton->onClick.Add(*popup, &ui::Popup::Open);
}

void SoundSettingsPanel::TurnOffPanel() {
    if (popup) popup->Close();
}

void SoundSettingsPanel::OnMusicSettingChange(bool on) { musicToggle->SetSilently(on); }

void SoundSettingsPanel::OnSoundSettingChange(bool on) { soundToggle->SetSilently(on); }

}  // namespace foundation
