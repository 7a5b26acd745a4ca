#pragma once

#include "engine/core/Component.h"

namespace avatar {
class Figure;
class NicknameVisual;
class TitleVisuals;
}  // namespace avatar
namespace backend {
struct ChildProfile;
}
namespace engine {
class Button;
}

namespace hub {

/// The child's face, name and title. It leads to the child's own page, and has a dot when there is something new.
class ProfileButton final : public engine::Component {
public:
    engine::Ref<engine::Button> profileButton;
    engine::Ref<avatar::Figure> avatarController;
    engine::Ref<avatar::NicknameVisual> nickname;
    engine::Ref<avatar::TitleVisuals> titleVisuals;
    engine::Ref<engine::Object> nameplate;  // with both; a child without a name has none
    engine::Ref<engine::Object> rewardNotificationGO;

    void SetProfile(const backend::ChildProfile& child);
    void ShowRewardNotification(bool show);
};

}  // namespace hub
