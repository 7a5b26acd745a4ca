#pragma once

#include "accounts/flow/FlowPage.h"
#include "accounts/signin/SignInError.h"

namespace engine {
class Label;
class Toggle;
}  // namespace engine

namespace accounts {

class CredentialForm;

/// The page on which a new parent gets an account.
class RegistrationFlow final : public engine::Component {
public:
    engine::Ref<FlowPage> page;
    engine::Ref<CredentialForm> form;
    engine::Ref<engine::Button> signInButton, backButton;
    engine::Ref<engine::Toggle> newsLetterToggle, acceptTermsToggle;
    engine::Ref<engine::Label> acceptTermsText;
    engine::Ref<engine::Object> waitOverlay;

private:
    void OnCreate() override;
    void OnEnter();
    void OnExit();
    void OnSignInButtonClick();
    void AcceptTermsReminder();
    void SetWaiting(bool waiting);
};

}  // namespace accounts
