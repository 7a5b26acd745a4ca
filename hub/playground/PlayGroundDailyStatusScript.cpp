#include "hub/playground/PlayGroundDailyStatusScript.h"

#include "engine/core/Object.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "foundation/helpers/Extensions.h"
#include "hub/playground/GameIcons.h"

namespace hub {

void PlayGroundDailyStatusScript::OnCreate() {
    dailyInfoButton->onClick.Add(*this, [this] { messageGO->ActiveSelf() ? HideMessage() : ShowMessage(); });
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
    completedDaily->SetActive(isComplete);
    completedSign->SetActive(isComplete);
    HideMessage();
}

void PlayGroundDailyStatusScript::ShowMessage() {
    if (messageGO->ActiveSelf()) return;
    messageGO->SetActive(true);
    if (autoHide) foundation::Extensions::Delay(*this, autoHideTime, [this] { HideMessage(); });
    OnShow.Raise();
}

void PlayGroundDailyStatusScript::HideMessage() {
    StopRoutines();
    messageGO->SetActive(false);
}

}  // namespace hub
