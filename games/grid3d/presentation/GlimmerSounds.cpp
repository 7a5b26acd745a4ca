#include "games/grid3d/presentation/GlimmerSounds.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/sound/Speaker.h"
#include "foundation/sound/MusicLayer.h"
#include "foundation/sound/SoundCaller.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/sound/SoundSlots.h"
#include "games/grid3d/board/GridMng.h"

namespace grid3d {
using namespace engine;
namespace {

constexpr struct {
    GlimmerSound sound;
    const char* name;
} kEffects[]{
    {GlimmerSound::Start, "start"},
    {GlimmerSound::Refused, "turning"},
    {GlimmerSound::Fall, "fall"},
    {GlimmerSound::LaserHit, "hit-by-ray"},
    {GlimmerSound::Death, "too-hot"},
    {GlimmerSound::Win, "win"},
    {GlimmerSound::GateOpen, "gate-open"},
    {GlimmerSound::GateClose, "gate-close"},
    {GlimmerSound::Warmer, "warmer"},
    {GlimmerSound::Colder, "colder"},
    {GlimmerSound::HalfMelted, "half-melted"},
    {GlimmerSound::Water, "water"},
    {GlimmerSound::Magnet1, "magnet-1"},
    {GlimmerSound::Magnet2, "magnet-2"},
    {GlimmerSound::Magnet3, "magnet-3"},
};
constexpr const char* kLoops[]{"moving", "melting", "steaming", "freezing", "pull", "push", "ray"};
constexpr const char* kLayers[]{"thinking-heat", "thinking-laser", "thinking-magnet"};
constexpr double kTempo = 96;
constexpr float kFadeTime = .4f;  // seconds

}  // namespace

void GlimmerSounds::OnCreate() {
    for (const auto& [sound, name] : kEffects)
        effects_[sound] = foundation::AddSoundSlot(GetObject(), std::string("robot/") + name);
    for (const char* name : kLoops) {
        auto& speaker = GetObject().Add(name).Add<Speaker>();
        speaker.SetSound(std::string("robot/") + name, "effects").SetLoop(true);
        lasting_.emplace(name, Lasting{speaker, false});
    }
    AddMusic();
}

void GlimmerSounds::AddMusic() {
    constexpr char kGroup[] = "music";
    BuildScope building(GetWorld());
    std::vector<foundation::MusicPart> parts{{"robot/thinking", kGroup}};
    for (const std::string name : kLayers) parts.push_back({"robot/" + name, kGroup});
    const Object& music = *foundation::AddLayeredMusic(GetObject().Add("MusicClock"), kTempo, parts).musicHolder;
    for (const char* name : kLayers) {
        Speaker& speaker = *music.FindBelow(name)->Get<Speaker>();
        speaker.SetVolume(0);
        lasting_.emplace(name, Lasting{speaker, true});
    }
}

void GlimmerSounds::Play(GlimmerSound sound) {
    if (const auto effect = effects_.find(sound); effect != effects_.end()) effect->second->PlayOneShot();
}

void GlimmerSounds::Hear(const GridMng& grid) { grid.Hear(heard_); }

void GlimmerSounds::OnLateUpdate() {
    const float step = float(GetWorld().clock.realDelta) / kFadeTime;
    for (auto& [name, lasting] : lasting_) {
        const float wanted = std::ranges::count(heard_, name) > 0 ? 1 : 0;
        if (lasting.volume == wanted) continue;
        if (lasting.volume == 0 && !lasting.isLayer) lasting.speaker->Play();
        lasting.volume = std::clamp(lasting.volume + (wanted > 0 ? step : -step), 0.f, 1.f);
        lasting.speaker->SetVolume(lasting.volume);
        if (lasting.volume == 0 && !lasting.isLayer) lasting.speaker->Stop();
    }
    heard_.clear();
}

}  // namespace grid3d
