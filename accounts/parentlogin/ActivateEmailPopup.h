#pragma once

#include "accounts/parentlogin/ActivationWait.h"
#include "engine/widgets/Button.h"

namespace engine {
class Label;
}
namespace ui {
class Popup;
}

namespace accounts {

/// Asks a parent to follow the link in a mail, and waits until it is done or the popup is closed.
class ActivateEmailPopup final : public engine::Component {
public:
    engine::Ref<ui::Popup> popup;
    engine::Ref<ActivationWait> wait;
    engine::Ref<engine::Label> emailAddress;
    engine::Ref<engine::Button> resendButton, closeButton;

    void Show(const std::string& email, const std::string& password);
    void Hide();

private:
    void OnCreate() override;
    void Resend();

    std::string email_;
};

/// Closed at first.
ActivateEmailPopup& AddActivateEmail(engine::Object& page);

}  // namespace accounts
