#include "accounts/signin/SignInPages.h"

#include "accounts/flow/Flows.h"
#include "accounts/flow/PageFrame.h"
#include "accounts/signin/ChildRegisterFlow.h"
#include "accounts/signin/CredentialForm.h"
#include "accounts/signin/FormParts.h"
#include "accounts/signin/LoginFlow.h"
#include "accounts/signin/RegistrationFlow.h"
#include "accounts/signin/ResetPasswordFlow.h"
#include "accounts/signin/UserCodeValidator.h"
#include "accounts/signin/UserVerifyFlow.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "ui/Buttons.h"
#include "ui/Fields.h"
#include "ui/Gauges.h"
#include "ui/Labels.h"
#include "ui/Panels.h"
#include "ui/Picture.h"
#include "ui/Popup.h"

namespace accounts {
using namespace engine;
namespace {

/// Quilly holds it out.
void AddLetter(Object& card) {
    Transform& quilly = card.GetInChildren<ui::Quilly>(true)->GetTransform();
    quilly.SetPosition(quilly.Position() + Vec2{160, 0}).SetScale({-1, 1});
    Object& letter =
        ui::Picture(card, "onboarding/letter", {.name = "Letter", .position = {-200, 116}, .anchor = {0.5f, 1}});
    letter.Add<LayoutItem>().ignored = true;
}

}  // namespace

FlowPage& MakeLoginPage(Object& parent) {
    auto [page, card] = MakePage(parent, {.name = "LoginPage", .title = "Login.Title", .quilly = 0, .typing = true});
    SetTight(card);
    ui::PeekOver(card);
    auto& flow = page.GetObject().Add<LoginFlow>();
    flow.page = page;
    flow.loggedInFlow = Flows::AfterLogin;
    flow.unverifiedFlow = Flows::Unverified;
    flow.form = AddCredentialForm(card, kFormWidth);
    flow.loginButton =
        ui::Button(card, {.name = "Login", .text = "Login.Go", .tone = ui::tone::go, .width = kFormWidth});
    flow.forgotPasswordButton =
        ui::SmallButton(card, {.name = "ForgotPassword", .text = "Login.Forgot", .tone = kWordsOnly});
    flow.cancelButton = page.cancelButton;
    flow.waitOverlay = AddWaitOverlay(card);
    flow.forgotPasswordPopup = AddResetPassword(page);
    flow.noticePopup = AddNoticePopup(page, "VendorNotice", "Login.ParentLogin.BadLoginNotice");
    flow.noticeText = flow.noticePopup->sheet->GetInChildren<Label>(true);
    flow.noticeKey = "Login.Vendor.";
    return page;
}

FlowPage& MakeRegistrationPage(Object& parent) {
    auto [page, card] =
        MakePage(parent, {.name = "RegistrationPage", .title = "SignUp.Title", .quilly = 0, .typing = true});
    SetTight(card);
    ui::PeekOver(card);
    auto& flow = page.GetObject().Add<RegistrationFlow>();
    flow.page = page;
    flow.form = AddCredentialForm(card, kFormWidth);
    Object& row = AddRow(card, 60, 24);
    flow.acceptTermsToggle = ui::CheckBox(row, {.name = "AcceptTerms", .text = "SignUp.Terms"});
    flow.acceptTermsText = flow.acceptTermsToggle->GetObject().GetInChildren<Label>(true);
    flow.newsLetterToggle = ui::CheckBox(row, {.name = "Newsletter", .text = "SignUp.Newsletter"});
    flow.signInButton =
        ui::Button(card, {.name = "CreateAccount", .text = "SignUp.Go", .tone = ui::tone::go, .width = kFormWidth});
    flow.backButton = page.cancelButton;
    flow.waitOverlay = AddWaitOverlay(card);
    return page;
}

FlowPage& MakeUserVerifyPage(Object& parent) {
    auto [page, card] = MakePage(
        parent,
        {.name = "MailCodePage", .title = "MailCode.Title", .pose = ui::Pose::Show, .quilly = 400, .typing = true});
    card.margins = {56, 60, 56, 44};
    card.spacing = 16;
    AddLetter(card);
    auto& validator = page.GetObject().Add<UserCodeValidator>();
    validator.addressText = AddNotice(card, "Address", "");
    validator.inputField = ui::Code(card);
    validator.responseText = AddNotice(card, "WrongCode", "MailCode.Wrong");
    validator.responseText->SetColor(ui::color::amber);
    validator.resendTimeText = AddNotice(card, "NewMailIn", "MailCode.NewMailIn");
    validator.resendButton = ui::SmallButton(
        card, {.name = "NewMail", .text = "MailCode.NewMail", .icon = "ui/mail", .tone = ui::tone::answer});
    validator.backButton = page.cancelButton;
    auto& flow = page.GetObject().Add<UserVerifyFlow>();
    flow.page = page;
    flow.validator = validator;
    flow.loggedInFlow = Flows::AfterCode;
    return page;
}

FlowPage& MakeRegistrationCompletePage(Object& parent) {
    auto [page, card] = MakePage(parent, {.name = "RegistrationCompletePage",
                                          .title = "SignUp.Done",
                                          .pose = ui::Pose::Cheer,
                                          .quilly = 700,
                                          .back = ""});
    page.skipOnBack = true;
    AddNext(page, card);
    return page;
}

FlowPage& MakeChildFlowPage(Object& parent) {
    auto [page, card] = MakePage(
        parent,
        {.name = "InviteParentPage", .title = "Invite.Title", .pose = ui::Pose::Greet, .quilly = 330, .typing = true});
    auto& flow = page.GetObject().Add<ChildRegisterFlow>();
    flow.page = page;
    ui::Text(card, {.text = "Invite.Text", .align = TextAlign::Center});
    flow.mailInput =
        ui::TextField(card, {.name = "ParentMail", .hint = "Invite.Mail", .icon = "ui/mail", .width = kFormWidth});
    flow.toValidateButton =
        ui::Button(card, {.name = "Invite", .text = "Invite.Go", .tone = ui::tone::go, .width = kFormWidth});
    flow.userExistPopup = AddNoticePopup(page, "CantInvite", "Invite.Failed");
    return page;
}

}  // namespace accounts
