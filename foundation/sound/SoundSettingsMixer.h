#pragma once

#include <memory>

#include "engine/sound/SoundBoard.h"
#include "foundation/sound/SoundSettingsListener.h"

namespace foundation {

/// Makes a sound board follow the sound settings: what is off is silent, what is on as loud as the board says. The
/// levels are called "musicVolume" and "soundVolume".
class SoundSettingsMixer final : public SoundSettingsListener {
public:
    std::shared_ptr<const engine::SoundGroup> music, sound;  // on whose boards the levels are; may be missing
    float minValue = engine::SoundBoard::silence;

private:
    void OnCreate() override;
    void OnMusicSettingChange(bool on) override { Follow(music, "musicVolume", on); }
    void OnSoundSettingChange(bool on) override { Follow(sound, "soundVolume", on); }
    void Follow(const std::shared_ptr<const engine::SoundGroup>& group, const char* level, bool on);
};

}  // namespace foundation
