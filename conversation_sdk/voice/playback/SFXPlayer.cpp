#include "conversation_sdk/voice/playback/SFXPlayer.h"

#include "conversation_sdk/core/telemetry/KivoLog.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/sound/SoundBoard.h"
#include "engine/sound/Speaker.h"

namespace kivo {

void SFXPlayer::OnCreate() {
    audioSource_ = &GetObject().Add<engine::Speaker>();
    audioSource_->SetVolume(0.7f);
    audioSource_->SetGroup(GetWorld().System<engine::SoundBoard>().Group("effects"));
}

void SFXPlayer::AddSFXWithStartTime(const std::string& audioName, float startTime) {
    KivoLog::Log("[SFXPlayer] Adding SFX: " + audioName + " with start time: " + std::to_string(startTime));
    cues_.push_back({audioName, startTime});
}

void SFXPlayer::UpdatePlaybackTime(float playbackTimeSeconds) {
    const auto isDue = [&](const Cue& cue) { return cue.startTime <= playbackTimeSeconds * 1000; };
    for (const Cue& cue : cues_) {
        if (!isDue(cue)) continue;
        const auto* clip = localAudioSFX_ ? localAudioSFX_->TryGetValue(cue.audioName) : nullptr;
        if (clip)
            PlaySFX(*clip);
        else
            engine::LogWarning("A reply wants the sound \"" + cue.audioName + "\", which isn't there.");
    }
    std::erase_if(cues_, isDue);
}

void SFXPlayer::PlaySFX(const std::shared_ptr<const engine::SoundClip>& audioClip) {
    audioSource_->PlayOneShot(audioClip);
}

void SFXPlayer::Clear(bool isIncludeLocalAudio) {
    cues_.clear();
    audioSource_->Stop();
    if (isIncludeLocalAudio && localAudioSFX_) localAudioSFX_->Clear();
}

}  // namespace kivo
