#include "foundation/sound/MuteButtonHandler.h"

#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "foundation/settings/PreferencesController.h"
#include "foundation/sound/AppMuter.h"

namespace foundation {

void MuteButtonHandler::OnStart() {
    thisButton->onClick.Add(*this, &MuteButtonHandler::SetMuteOrUnmute);
    PreferencesController::OnCleared.Add(*this, &MuteButtonHandler::SetCorrectSprite);
    SetCorrectSprite();
}

void MuteButtonHandler::SetMuteOrUnmute() {
    if (AppMuter* muter = AppMuter::Instance()) muter->ChangeMuteAudioCurrentScene();
    SetCorrectSprite();
}

void MuteButtonHandler::SetCorrectSprite() {
    image->SetSprite(PreferencesController::CheckIfAudioIsMuted() ? muteSprite : unmuteSprite);
}

}  // namespace foundation
