#pragma once

#include "engine/core/Component.h"
#include "engine/touch/Handlers.h"
#include "hub/world/ISpacesClickable.h"

namespace engine {
class Picture;
}

namespace hub {

/// A star that tells, in another room, that today's puzzle waits. A tap shows which one it is, for some seconds.
class DailyStatusPopup final : public engine::Component, public engine::ClickHandler, public ISpacesClickable {
public:
    engine::Ref<engine::Object> sign, messageGO;  // the star, and the bubble with the picture
    engine::Ref<engine::Picture> iconSpriteR;

    void SetDailyInfo();
    void ShowMessage();
    void HideMessage();
    void SetState(bool active) override { isActive_ = active; }

private:
    void OnEnable() override;
    void OnClick(const engine::Touch&) override;

    bool isActive_ = true;
    engine::RoutineId hiding_ = 0;
};

}  // namespace hub
