#include "foundation/sound/AppMuter.h"

#include "engine/core/World.h"
#include "engine/sound/SoundMixer.h"
#include "foundation/settings/PreferencesController.h"

namespace foundation {

bool AppMuter::ChangeMuteAudioCurrentScene() {
    const bool before = PreferencesController::CheckIfAudioIsMuted();
    PreferencesController::SaveMuteAudioState(!before);
    SetCurrentAudioState();
    return before;
}

void AppMuter::OnStart() {
    SetCurrentAudioState();
    PreferencesController::OnCleared.Add(*this, &AppMuter::SetCurrentAudioState);
}

void AppMuter::SetCurrentAudioState() {
    GetWorld().System<engine::SoundMixer>().SetMuted(PreferencesController::CheckIfAudioIsMuted());
}

}  // namespace foundation
