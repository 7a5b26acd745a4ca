#pragma once

#include "engine/core/Component.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextField.h"

namespace ui {
class Popup;
}

namespace accounts {

class CredentialForm;

/// Has a mail sent to a parent who has forgotten the password.
class ResetPasswordFlow final : public engine::Component {
public:
    engine::Ref<ui::Popup> popup;
    engine::Ref<CredentialForm> login;  // knows the address that was typed already
    engine::Ref<engine::TextField> mailInput;
    engine::Ref<engine::Button> resetPasswordButton, returnButton;
    engine::Ref<engine::Object> requestImage, successImage;  // the mail is asked for; it is on its way

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnResetButtonClick();
    void OnSuccess();
    void SetWaiting(bool waiting);
};

}  // namespace accounts
