#include "accounts/parentlogin/ActivateEmailPopup.h"

#include "accounts/flow/FlowEvents.h"
#include "accounts/signin/ApproveTickAnimation.h"
#include "accounts/signin/FormParts.h"
#include "engine/core/World.h"
#include "engine/show/Label.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/links/MailOpener.h"
#include "ui/BackKey.h"
#include "ui/Buttons.h"
#include "ui/Popup.h"

namespace accounts {
using namespace engine;
using foundation::Extensions::Delay;

void ActivateEmailPopup::OnCreate() {
    resendButton->onClick.Bind(*this, &ActivateEmailPopup::Resend);
    closeButton->onClick.Bind(*this, &ActivateEmailPopup::Hide);
}

void ActivateEmailPopup::Show(const std::string& email, const std::string& password) {
    email_ = email;
    popup->Open();
    emailAddress->SetText(email);
    resendButton->SetInteractable(true);
    wait->Begin(email, password);
    Delay(*this, 2, &foundation::MailOpener::OpenMail);
}

void ActivateEmailPopup::Hide() {
    wait->End();
    popup->Close();
}

void ActivateEmailPopup::Resend() {
    FlowEvents::Invoke(EventKey::SendActivationMail, email_);
    resendButton->SetInteractable(false);
    Delay(*this, 3, [this] { resendButton->SetInteractable(true); });
}

ActivateEmailPopup& AddActivateEmail(Object& page) {
    const BuildScope building(page.GetWorld());
    ui::Popup& popup =
        ui::MakePopup(page, {.name = "ActivateEmail", .title = "MailCode.Title", .text = "Activation.Text"});
    Object& sheet = *popup.sheet;
    auto& activation = popup.GetObject().Add<ActivateEmailPopup>();
    activation.popup = popup;
    activation.wait = popup.GetObject().Add<ActivationWait>();
    activation.emailAddress = AddNotice(sheet, "Address", "");
    activation.resendButton = ui::SmallButton(
        sheet, {.name = "NewMail", .text = "MailCode.NewMail", .icon = "ui/mail", .tone = ui::tone::answer});
    activation.closeButton =
        ui::Button(sheet, {.name = "CloseActivation", .text = "Activation.Close", .tone = ui::tone::plain});
    activation.closeButton->GetObject().Add<ui::BackKey>();

    Object& corner = sheet.Add("Approval");
    corner.GetTransform().SetAnchor({0.5f, 1}).SetSize({130, 130});
    corner.Add<LayoutItem>().ignored = true;
    auto& tick = AddApproveTick(corner, 130);
    tick.animationTime = 1.5;
    tick.stayTime = 4.5;
    return activation;
}

}  // namespace accounts
