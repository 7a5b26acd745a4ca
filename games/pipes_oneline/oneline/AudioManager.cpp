#include "games/pipes_oneline/oneline/AudioManager.h"

#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "engine/show/Picture.h"
#include "engine/sound/SoundMixer.h"
#include "foundation/settings/PreferencesController.h"
#include "foundation/sound/SoundCaller.h"
#include "foundation/sound/SoundSlots.h"

namespace OneLine {
using foundation::AddSoundBank, foundation::AddSoundSlot;

namespace {

constexpr char kSoundVolume[] = "soundVolume";  // 1 or 0

}  // namespace

void AudioManager::OnStart() {
    ShowSoundStatus();
    music->PlaySingleClip();
}

void AudioManager::OnDestroy() {
    GetWorld().System<engine::SoundMixer>().SetMuted(foundation::PreferencesController::CheckIfAudioIsMuted());
}

bool AudioManager::HasSound() const { return GetWorld().System<engine::Preferences>().GetFloat(kSoundVolume, 1) > 0; }

void AudioManager::ChangeSoundStatus() {
    GetWorld().System<engine::Preferences>().SetFloat(kSoundVolume, HasSound() ? 0 : 1);
    ShowSoundStatus();
}

void AudioManager::ShowSoundStatus() {
    GetWorld().System<engine::SoundMixer>().SetMuted(!HasSound() ||
                                                     foundation::PreferencesController::CheckIfAudioIsMuted());
    soundSign->SetSprite(HasSound() ? "ui/speaker" : "ui/speaker-off");
}

AudioManager& AddSounds(engine::Scene& scene) {
    engine::Object& sounds = scene.Add("Sounds");
    AudioManager& audio = sounds.Add<AudioManager>();
    audio.music = AddSoundSlot(sounds, "one-line/one-line", {.group = "music", .loop = true});
    audio.levelSuccess = AddSoundSlot(sounds, "one-line/level-success");
    audio.place = AddSoundSlot(sounds, "one-line/place");
    audio.grassMowSound =
        AddSoundBank(sounds, "mow", {"one-line/mow-1", "one-line/mow-2", "one-line/mow-3", "one-line/mow-4"});
    audio.grassGrowBackSound = AddSoundBank(sounds, "grow", {"one-line/grow-1", "one-line/grow-2", "one-line/grow-3"});
    return audio;
}

}  // namespace OneLine
