#include "foundation/sound/SoundSettingsMixer.h"

#include "foundation/sound/SoundSettingsSave.h"

namespace foundation {

void SoundSettingsMixer::OnCreate() {
    SoundSettingsListener::OnCreate();
    OnMusicSettingChange(SoundSettingsSave::MusicOn);
    OnSoundSettingChange(SoundSettingsSave::SoundOn);
}

void SoundSettingsMixer::Follow(const std::shared_ptr<const engine::SoundGroup>& group, const char* level, bool on) {
    if (!group) return;
    engine::SoundBoard& board = group->Board();
    board.SetLevel(level, on ? board.NormalLevel(level).value_or(0) : minValue);
}

}  // namespace foundation
