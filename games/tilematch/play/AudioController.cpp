#include "games/tilematch/play/AudioController.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/sound/SoundBoard.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/Sounds.h"

namespace tilematch {
using namespace engine;

void AudioController::PlaySound(const std::string& name, float volume, float pitch) {
    auto source = std::ranges::find_if_not(audioSourcesPool_, [](const auto& one) { return one->IsPlaying(); });
    if (source == audioSourcesPool_.end()) {
        audioSourcesPool_.push_back(std::make_unique<SoundSource>(GetWorld().System<SoundMixer>()));
        source = audioSourcesPool_.end() - 1;
        (*source)->SetGroup(GetWorld().System<SoundBoard>().Group("effects"));
    }
    (*source)->SetClip(GetWorld().System<Sounds>().Get("tiles/" + name));
    (*source)->SetVolume(volume);
    (*source)->SetPitch(pitch);
    (*source)->Play();
}

void AudioController::PlayMatch() {
    const double now = GetWorld().clock.now;
    series_ = now - lastMatch_ > kSeriesPause ? 1 : std::min(series_ + 1, kMatchSounds);
    lastMatch_ = now;
    PlaySound("match-" + std::to_string(series_));
}

float AudioController::AnyPitch() const { return GetWorld().random.Between(0.9f, 1.1f); }

}  // namespace tilematch
