#include "foundation/settings/PreferencesController.h"

#include "engine/core/World.h"
#include "engine/data/Preferences.h"

namespace foundation {
namespace {

constexpr char kDev[] = "dev", kMute[] = "AppMuteState", kMusic[] = "USER::MUSIC_TOGGLE",
               kSound[] = "USER::SOUND_TOGGLE";

engine::Preferences& Store() { return engine::World::Current().System<engine::Preferences>(); }

}  // namespace

void PreferencesController::SetAsDev() { Store().SetText(kDev, "true"); }
bool PreferencesController::IsDev() { return Store().GetText(kDev) == "true"; }

void PreferencesController::SaveMuteAudioState(bool muted) { Store().SetInt(kMute, muted ? 2 : 1); }
bool PreferencesController::CheckIfAudioIsMuted() { return Store().GetInt(kMute) == 2; }

// The two switches store "off" as 1, so that a missing value reads as "on".
void PreferencesController::SaveMusicToggleStatus(bool on) { Store().SetInt(kMusic, on ? 0 : 1); }
bool PreferencesController::CheckMusicToggleStatus() { return Store().GetInt(kMusic) != 1; }
void PreferencesController::SaveSoundToggleStatus(bool on) { Store().SetInt(kSound, on ? 0 : 1); }
bool PreferencesController::CheckSoundToggleStatus() { return Store().GetInt(kSound) != 1; }

void PreferencesController::ClearData() {
    Store().DeleteAll();
    OnCleared.Raise();
}

}  // namespace foundation
