#include "games/escaperoom/play/AdventureSoundManager.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/Speaker.h"

namespace EscapeRoom {
using namespace engine;

/// All begin in the same moment, so that whatever joins in later fits.
void AdventureSoundManager::Begin() {
    constexpr double kAhead = 0.1;
    const double begin = GetWorld().System<SoundMixer>().DeviceTime() + kAhead;
    tune->PlayAt(begin);
    for (const auto& [wall, speaker] : walls) speaker->PlayAt(begin);
}

void AdventureSoundManager::Join(const std::string& wall) {
    if (!walls.contains(wall)) return;
    StopFading();
    for (const auto& [name, speaker] : walls) FadeTo(*speaker, name == wall ? 1 : 0);
}

void AdventureSoundManager::End() {
    StopFading();
    FadeTo(*tune, 0);
    for (const auto& [wall, speaker] : walls) FadeTo(*speaker, 0);
    ending->Play();
}

void AdventureSoundManager::FadeTo(Speaker& speaker, float volume) {
    constexpr double kFade = 0.8;
    fades_.push_back(
        Change(speaker, speaker.Volume(), volume, kFade, [&speaker](float now) { speaker.SetVolume(now); }));
}

void AdventureSoundManager::StopFading() {
    for (const Tween& fade : fades_) fade.Stop();
    fades_.clear();
}

AdventureSoundManager& AddMusic(Object& parent, const AdventureMusic& music) {
    Object& object = parent.Add("Music");
    const auto add = [&](const std::string& sound) -> Speaker& {
        Speaker& speaker = object.Add(sound).Add<Speaker>();
        speaker.SetSound(music.set + "/" + sound, "music").SetLoop(true);
        return speaker;
    };
    AdventureSoundManager& manager = object.Add<AdventureSoundManager>();
    manager.tune = add(music.tune);
    manager.ending = add(music.ending);
    for (const auto& [wall, sound] : music.walls) {
        manager.walls[wall] = add(sound);
        manager.walls[wall]->SetVolume(0);
    }
    return manager;
}

}  // namespace EscapeRoom
