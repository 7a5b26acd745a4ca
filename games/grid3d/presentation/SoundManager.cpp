#include "games/grid3d/presentation/SoundManager.h"

#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "foundation/sound/GameVolume.h"

namespace grid3d {
using namespace engine;
namespace {

const char* KeyOf(bool isMusic) { return isMusic ? "GLIMMER_Music" : "GLIMMER_Sound"; }

}  // namespace

void SoundManager::OnCreate() {
    constexpr float kAudible = 0.1f;
    const Preferences& kept = GetWorld().System<Preferences>();
    if (kept.Has(KeyOf(true)) && kept.Has(KeyOf(false))) {
        isMusicOn_ = kept.GetFloat(KeyOf(true)) > kAudible;
        isSoundOn_ = kept.GetFloat(KeyOf(false)) > kAudible;
    }
    ApplySwitches();
}

void SoundManager::OnOff(bool isMusic, bool isOn) {
    (isMusic ? isMusicOn_ : isSoundOn_) = isOn;
    ApplySwitches();
    for (const bool each : {true, false}) GetWorld().System<Preferences>().SetFloat(KeyOf(each), IsOn(each) ? 1 : 0);
}

void SoundManager::ApplySwitches() const {
    gameVolume->SetMusic(isMusicOn_);
    gameVolume->SetSounds(isSoundOn_);
}

}  // namespace grid3d
