#include "games/grid3d/presentation/SoundManager.h"

#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "engine/sound/SoundBoard.h"

namespace grid3d {
using namespace engine;
namespace {

const char* KeyOf(bool isMusic) { return isMusic ? "GLIMMER_Music" : "GLIMMER_Sound"; }

}  // namespace

void SoundManager::OnCreate() {
    constexpr float kAudible = 0.1f;
    const Preferences& kept = GetWorld().System<Preferences>();
    isMusicOn_ = kept.GetFloat(KeyOf(true), 1) > kAudible;
    isSoundOn_ = kept.GetFloat(KeyOf(false), 1) > kAudible;
    Show(true);
    Show(false);
}

void SoundManager::OnOff(bool isMusic, bool isOn) {
    (isMusic ? isMusicOn_ : isSoundOn_) = isOn;
    GetWorld().System<Preferences>().SetFloat(KeyOf(isMusic), isOn ? 1 : 0);
    Show(isMusic);
}

void SoundManager::Show(bool isMusic) {
    GetWorld().System<SoundBoard>().SetLevel(isMusic ? "robotMusic" : "robotSounds",
                                             IsOn(isMusic) ? 0 : SoundBoard::silence);
}

}  // namespace grid3d
