#include "accounts/children/ParentPasswordPopups.h"

#include "accounts/family/Questions.h"
#include "accounts/flow/PageFrame.h"
#include "accounts/signin/Credentials.h"
#include "engine/core/World.h"
#include "engine/show/Label.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextField.h"
#include "foundation/helpers/Extensions.h"
#include "ui/Buttons.h"
#include "ui/Choices.h"
#include "ui/Fields.h"
#include "ui/Gauges.h"
#include "ui/Labels.h"
#include "ui/Panels.h"
#include "ui/Popup.h"

namespace accounts {
using namespace engine;
namespace {

constexpr float kWidth = 752;

}  // namespace

void NewChildParentPasswordPopup::OnCreate() {
    sendButton->onClick.Add(*this, [this] {
        const std::string password = passwordInputField->Text();
        if (password.empty()) ui::ShowFault(*passwordInputField, "Login.ParentLogin.PasswordNotice");
        OnSendClick.Raise(password);
    });
    passwordInputField->onChange.Add(*this, [this](auto&) { ui::ShowFault(*passwordInputField, ""); });
    closeButton->onClick.Add(*this, [this] {
        popup->Close();
        OnCloseClick.Raise();
    });
    forgotPasswordButton->onClick.Add(*this, [this] { OnForgotPasswordClick.Raise(); });
}

void NewChildParentPasswordPopup::ShakeAnimation() { ui::ShakeHead(*popup->sheet); }

NewChildParentPasswordPopup& AskParentPassword(Object& page) {
    const BuildScope building(page.GetWorld());
    ui::Popup& popup = MakePassingPopup(page, {.name = "ParentPassword", .title = "ParentPassword.Title"});
    auto& question = popup.GetObject().Add<NewChildParentPasswordPopup>();
    question.popup = popup;
    question.passwordInputField = ui::TextField(
        *popup.sheet,
        {.name = "Password", .hint = "Login.Password", .icon = "ui/lock", .secret = true, .width = kWidth});
    question.forgotPasswordButton =
        ui::SmallButton(*popup.sheet, {.name = "Forgot", .text = "Login.Forgot", .tone = kWordsOnly});
    Object& ways = ui::AddRow(*popup.sheet, "Answers");
    question.closeButton = AddCancelButton(ways);
    question.sendButton =
        ui::Button(ways, {.name = "Send", .text = "ChildPasswordPopup.SendButton", .tone = ui::tone::go});
    popup.Open();
    return question;
}

void ParentForgotPasswordPopup::OnCreate() {
    ActivateLoadingForReset(false);
    approveButton->GetObject().SetActive(false);
    sendButton->onClick.Add(*this, &ParentForgotPasswordPopup::Send);
    inputField->onChange.Add(*this, [this](auto&) { ui::ShowFault(*inputField, ""); });
    for (const auto& button : {approveButton, exitButton})
        button->onClick.Add(*this, [this] {
            popup->Close();
            OnClose.Raise();
        });
}

void ParentForgotPasswordPopup::Send() {
    const std::string mail = inputField->Text();
    if (!foundation::Extensions::IsEmailAddress(mail))
        return ui::ShowFault(*inputField, TextOf(CredentialFault::EmailInvalid));
    sendButton->GetObject().SetActive(false);
    ActivateLoadingForReset(true);
    OnSend.Raise(mail);
}

void ParentForgotPasswordPopup::SetMailSentState() {
    ui::SetText(*loginEmailText, "ParentPassword.Sent");
    inputField->GetObject().SetActive(false);
    approveButton->GetObject().SetActive(true);
    ActivateLoadingForReset(false);
}

void ParentForgotPasswordPopup::ActivateLoadingForReset(bool on) { loadingForReset->SetActive(on); }

ParentForgotPasswordPopup& AskForMail(Object& page) {
    const BuildScope building(page.GetWorld());
    ui::Popup& popup = MakePassingPopup(page, {.name = "ForgotPassword", .title = "Login.Forgot"});
    auto& question = popup.GetObject().Add<ParentForgotPasswordPopup>();
    question.popup = popup;
    question.loginEmailText = ui::Text(*popup.sheet, {.text = "ParentPassword.Mail", .align = TextAlign::Center});
    question.inputField = ui::TextField(
        *popup.sheet,
        {.name = "ParentMail", .hint = "Invite.Mail", .icon = "ui/mail", .blanks = false, .width = kWidth});
    question.loadingForReset = ui::Waiting(*popup.sheet);
    Object& ways = ui::AddRow(*popup.sheet, "Answers");
    question.exitButton = AddCancelButton(ways);
    question.sendButton = ui::Button(ways, {.name = "SendMail", .text = "Invite.Go", .tone = ui::tone::go});
    question.approveButton = ui::Button(ways, {.name = "Approve", .icon = "ui/check", .tone = ui::tone::go});
    popup.Open();
    return question;
}

}  // namespace accounts
