#include "games/tilematch/play/AudioController.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/sound/SoundBoard.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/Sounds.h"
#include "foundation/sound/GameVolume.h"
#include "games/tilematch/save/SaveController.h"

namespace tilematch {
using namespace engine;

void AudioController::OnCreate() { ApplyVolumes(); }

void AudioController::ApplyVolumes() const {
    gameVolume->SetMusic(GetVolume(AudioType::Music));
    gameVolume->SetSounds(GetVolume(AudioType::Sound));
}

float AudioController::GetVolume(AudioType type) const {
    for (const Json& each : GetWorld().System<SaveController>().GetSaveObject<AudioSave>("audio").VolumeDatas) {
        if (!each.is_object() || each.value("AudioType", Json()) != int(type)) continue;
        const Json volume = each.value("Volume", Json());
        if (volume.is_number()) return std::clamp(volume.get<float>(), 0.f, 1.f);
    }
    return 1;
}

void AudioController::SetVolume(AudioType type, float volume) {
    Json volumes = Json::array();
    for (const AudioType each : {AudioType::Music, AudioType::Sound})
        volumes.push_back({{"AudioType", int(each)}, {"Volume", each == type ? volume : GetVolume(each)}});
    SaveController& saves = GetWorld().System<SaveController>();
    saves.GetSaveObject<AudioSave>("audio").VolumeDatas = volumes;
    saves.MarkAsSaveIsRequired();
    ApplyVolumes();
}

void AudioController::PlaySound(const std::string& name, float volume, float pitch) {
    auto source = std::ranges::find_if_not(audioSourcesPool_, [](const auto& one) { return one->IsPlaying(); });
    if (source == audioSourcesPool_.end()) source = audioSourcesPool_.insert(source, MakeSource("effects"));
    (*source)->SetClip(Clip(name));
    (*source)->SetVolume(volume);
    (*source)->SetPitch(pitch);
    (*source)->Play();
}

void AudioController::PlayLoopingSound(const std::string& name) {
    looping_ = MakeSource("effects");
    looping_->SetClip(Clip(name));
    looping_->SetLoop(true);
    looping_->Play();
}

void AudioController::PlayMusic(const std::string& name) {
    constexpr double kFade = 0.3;  // seconds
    if (std::exchange(tune_, name) == name) return;
    music_ = MakeSource("music");
    music_->SetClip(Clip(name));
    music_->SetLoop(true);
    music_->SetVolume(0);
    music_->Play();
    Change(*this, 0.f, 1.f, kFade, [this](float volume) { music_->SetVolume(volume); });
}

void AudioController::PlayMatch() {
    const double now = GetWorld().clock.now;
    series_ = now - lastMatch_ > kSeriesPause ? 1 : std::min(series_ + 1, kMatchSounds);
    lastMatch_ = now;
    PlaySound("match-" + std::to_string(series_));
}

float AudioController::AnyPitch() const { return GetWorld().random.Between(0.8f, 1.2f); }

std::unique_ptr<SoundSource> AudioController::MakeSource(const char* group) const {
    auto source = std::make_unique<SoundSource>(GetWorld().System<SoundMixer>());
    source->SetGroup(GetWorld().System<SoundBoard>().Group(group));
    return source;
}

std::shared_ptr<const SoundClip> AudioController::Clip(const std::string& name) const {
    return GetWorld().System<Sounds>().Get("tiles/" + name);
}

}  // namespace tilematch
