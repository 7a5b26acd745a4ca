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
    if (kept.Has(KeyOf(true)) && kept.Has(KeyOf(false))) {
        isMusicOn_ = kept.GetFloat(KeyOf(true)) > kAudible;
        isSoundOn_ = kept.GetFloat(KeyOf(false)) > kAudible;
    }
    for (const bool isMusic : {true, false}) SetAudible(isMusic, IsOn(isMusic));
}

void SoundManager::OnDestroy() {
    for (const bool isMusic : {true, false}) SetAudible(isMusic, true);
}

void SoundManager::OnOff(bool isMusic, bool isOn) {
    (isMusic ? isMusicOn_ : isSoundOn_) = isOn;
    SetAudible(isMusic, isOn);
    for (const bool each : {true, false}) GetWorld().System<Preferences>().SetFloat(KeyOf(each), IsOn(each) ? 1 : 0);
}

void SoundManager::SetAudible(bool isMusic, bool isAudible) const {
    GetWorld().System<SoundBoard>().SetLevel(isMusic ? "gameMusic" : "gameSounds", isAudible ? 0 : SoundBoard::silence);
}

}  // namespace grid3d
