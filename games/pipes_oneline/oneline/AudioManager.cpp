#include "games/pipes_oneline/oneline/AudioManager.h"

#include "engine/core/World.h"
#include "foundation/sound/SoundCaller.h"
#include "foundation/sound/SoundSlots.h"

namespace OneLine {
using foundation::AddSoundBank, foundation::AddSoundSlot;

void AudioManager::OnStart() { music->PlaySingleClip(); }

AudioManager& AddSounds(engine::Scene& scene) {
    engine::Object& sounds = scene.Add("Sounds");
    AudioManager& audio = sounds.Add<AudioManager>();
    audio.music = AddSoundSlot(sounds, "one-line/one-line", {.group = "music", .loop = true});
    audio.levelSuccess = AddSoundSlot(sounds, "one-line/level-success");
    audio.grassMowSound =
        AddSoundBank(sounds, "mow", {"one-line/mow-1", "one-line/mow-2", "one-line/mow-3", "one-line/mow-4"});
    audio.grassGrowBackSound = AddSoundBank(sounds, "grow", {"one-line/grow-1", "one-line/grow-2", "one-line/grow-3"});
    return audio;
}

}  // namespace OneLine
