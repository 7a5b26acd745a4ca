#include "accounts/signin/ResetPasswordFlow.h"

#include "accounts/flow/FlowEvents.h"
#include "accounts/signin/CredentialForm.h"
#include "accounts/signin/Credentials.h"
#include "engine/core/World.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/helpers/Extensions.h"
#include "ui/Fields.h"
#include "ui/Popup.h"

namespace accounts {
using foundation::AppEventSystem, foundation::EventID;

void ResetPasswordFlow::OnCreate() {
    returnButton->onClick.Bind(*this, [this] { popup->Close(); });
    resetPasswordButton->onClick.Bind(*this, &ResetPasswordFlow::OnResetButtonClick);
    FlowEvents::Register(EventKey::ResetPasswordSuccess, *this, [this](auto&) { OnSuccess(); });
    FlowEvents::Register(EventKey::ResetPasswordFailed, *this, [this](auto&) {
        SetWaiting(false);
        ui::ShowFault(*mailInput, "Login.Reset.Failed");
    });
}

void ResetPasswordFlow::OnEnable() {
    mailInput->SetText(login->Mail());
    ui::ShowFault(*mailInput, "");
    successImage->SetActive(false);
    SetWaiting(false);
}

void ResetPasswordFlow::OnResetButtonClick() {
    const std::string& mail = mailInput->Text();
    std::string fault;
    for (const CredentialFault found : FaultsIn(mail, "", PasswordRule::Any))
        if (IsAboutEmail(found)) fault = TextOf(found);
    ui::ShowFault(*mailInput, fault);
    if (!fault.empty()) return;
    SetWaiting(true);
    FlowEvents::Invoke(EventKey::ResetPasswordRequest, mail);
    AppEventSystem::Invoke(EventID::EntryFlow::ForgotPassword, 1);
}

void ResetPasswordFlow::OnSuccess() {
    requestImage->SetActive(false);
    successImage->SetActive(true);
    if (ActiveAndEnabled()) foundation::Extensions::Delay(*this, 1.5, [this] { popup->Close(); });
}

void ResetPasswordFlow::SetWaiting(bool waiting) {
    requestImage->SetActive(waiting);
    resetPasswordButton->SetInteractable(!waiting);
}

}  // namespace accounts
