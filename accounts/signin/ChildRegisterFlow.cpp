#include "accounts/signin/ChildRegisterFlow.h"

#include "accounts/flow/FlowEvents.h"
#include "accounts/onboarding/DemonstrationPanel.h"
#include "accounts/signin/Credentials.h"
#include "engine/core/World.h"
#include "foundation/helpers/Extensions.h"
#include "ui/Fields.h"
#include "ui/Popup.h"

namespace accounts {

void ChildRegisterFlow::OnCreate() {
    page->onEnter.Bind(*this, [this] { SetWaiting(false); });
    page->onExit.Bind(*this, [this] { ui::ShowFault(*mailInput, ""); });
    toDemoButton->onClick.Bind(*demoPanel, &DemonstrationPanel::Activate);
    toValidateButton->onClick.Bind(*this, &ChildRegisterFlow::RequestInvite);
    FlowEvents::Register(EventKey::ChildInviteSent, *this, [this](const foundation::EventData& data) {
        const auto isSent = data.Fetch<bool>();
        if (!isSent || !page->IsActive()) return;
        if (*isSent) return page->OnConfirm();
        SetWaiting(false);
        userExistPopup->OpenByItself();
    });
}

void ChildRegisterFlow::RequestInvite() {
    const std::string& mail = mailInput->Text();
    const bool isAddress = foundation::Extensions::IsEmailAddress(mail);
    ui::ShowFault(*mailInput, isAddress ? "" : TextOf(CredentialFault::EmailInvalid));
    if (!isAddress) return;
    SetWaiting(true);
    FlowEvents::Invoke(EventKey::ChildInviteRequest, mail);
}

void ChildRegisterFlow::SetWaiting(bool waiting) {
    if (waiting) mailInput->EndEdit();
    toValidateButton->SetInteractable(!waiting);
    mailInput->SetEnabled(!waiting);
}

}  // namespace accounts
