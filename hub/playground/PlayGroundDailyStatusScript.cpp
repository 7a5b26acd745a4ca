#include "hub/playground/PlayGroundDailyStatusScript.h"

#include "engine/core/Object.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "foundation/helpers/Extensions.h"
#include "hub/playground/GameIcons.h"

namespace hub {

void PlayGroundDailyStatusScript::OnCreate() {
    dailyInfoButton->onClick.Add(*this, [this] { massageGO->ActiveSelf() ? HideMessage() : ShowMessage(); });
    messageButton->onClick.Add(*this, [this] {
        HideMessage();
        OnPlay.Raise();
    });
    HideMessage();
}

void PlayGroundDailyStatusScript::SetDailyInfo(const std::optional<backend::Daily>& daily) {
    const bool isComplete = !daily || daily->IsComplete;
    dailyImage->SetSprite(IconOf(daily ? daily->GameType : "TileMatch"));
    activeDaily->SetActive(!isComplete);
    complitedDaily->SetActive(isComplete);
    complitedSign->SetActive(isComplete);
    HideMessage();
}

void PlayGroundDailyStatusScript::ShowMessage() {
    if (massageGO->ActiveSelf()) return;
    massageGO->SetActive(true);
    if (autoHide) foundation::Extensions::Delay(*this, autoHideTime, [this] { HideMessage(); });
    OnShow.Raise();
}

void PlayGroundDailyStatusScript::HideMessage() {
    StopRoutines();
    massageGO->SetActive(false);
}

}  // namespace hub
