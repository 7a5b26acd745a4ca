#pragma once

#include "accounts/flow/FlowPage.h"
#include "engine/widgets/TextField.h"

namespace ui {
class Popup;
}

namespace accounts {

class DemonstrationPanel;

/// The page on which a child asks a parent to join, by mail.
class ChildRegisterFlow final : public engine::Component {
public:
    engine::Ref<FlowPage> page;
    engine::Ref<engine::Button> toDemoButton, toValidateButton;
    engine::Ref<engine::TextField> mailInput;
    engine::Ref<DemonstrationPanel> demoPanel;
    engine::Ref<ui::Popup> userExistPopup;

private:
    void OnCreate() override;
    void RequestInvite();
    void SetWaiting(bool waiting);
};

}  // namespace accounts
