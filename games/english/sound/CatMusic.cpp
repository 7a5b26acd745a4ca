#include "games/english/sound/CatMusic.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/Speaker.h"

namespace english {
using namespace engine;

void CatMusic::OnStart() {
    // All begin with the same sample, so they stay in step.
    const double soon = GetWorld().System<SoundMixer>().DeviceTime() + 0.2;
    tune->PlayAt(soon);
    for (const auto& [game, layer] : layers) layer->PlayAt(soon);
}

void CatMusic::Join(MinigameType game) {
    StopRoutines();
    for (const auto& [own, layer] : layers) StartRoutine(Fade(layer, own == game ? 1 : 0));
}

void CatMusic::Stumble() {
    stumble_.Finish();
    stumble_ =
        Change(*this, 1.f, 0.9f, 0.5, [this](float pitch) { SetPitch(pitch); }).SetEase(Ease::InOutBounce).Then([this] {
            SetPitch(1);
        });
}

void CatMusic::SetPitch(float pitch) {
    tune->SetPitch(pitch);
    for (const auto& [game, layer] : layers) layer->SetPitch(pitch);
}

Routine<> CatMusic::Fade(Ref<Speaker> layer, float volume) {
    constexpr float kSeconds = 0.8f;
    while (layer->Volume() != volume) {
        const float step = float(GetWorld().clock.realDelta) / kSeconds;
        layer->SetVolume(layer->Volume() + std::clamp(volume - layer->Volume(), -step, step));
        co_await NextFrame();
    }
}

CatMusic& AddCatMusic(Object& sounds) {
    CatMusic& music = sounds.Add<CatMusic>();
    const auto add = [&sounds](const char* sound, float volume) -> Speaker& {
        Speaker& speaker = sounds.Add("Music").Add<Speaker>().SetSound(sound, "cat-music");
        speaker.SetLoop(true);
        speaker.SetVolume(volume);
        return speaker;
    };
    music.tune = add("english/cards", 1);
    music.layers[MinigameType::SpellTheWord] = add("english/spelling", 0);
    music.layers[MinigameType::FallingObjects] = add("english/falling", 0);
    return music;
}

}  // namespace english
