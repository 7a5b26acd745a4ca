#include "hub/topbar/ProfileButton.h"

#include "avatar/figure/Figure.h"
#include "avatar/items/Decorations.h"
#include "avatar/items/NicknameVisual.h"
#include "backend/records/ChildProfile.h"
#include "engine/core/Object.h"

namespace hub {

void ProfileButton::SetProfile(const backend::ChildProfile& child) {
    avatarController->Show(child);
    nameplate->SetActive(!child.name.empty());
    nickname->SetNickname(child.name, child.selectedNametag);
    titleVisuals->SetVisuals(child.selectedTitle);
    engine::Transform& name = nickname->GetTransform();
    name.SetPosition({name.Position().x, child.selectedTitle.empty() ? 0.f : 24.f});  // above the title
}

void ProfileButton::ShowRewardNotification(bool show) { rewardNotificationGO->SetActive(show); }

}  // namespace hub
