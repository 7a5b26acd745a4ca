#include "accounts/parentlogin/LoginManager.h"

#include "accounts/flow/FlowPage.h"
#include "accounts/parentlogin/ActivateEmailPopup.h"
#include "accounts/signin/CredentialForm.h"
#include "accounts/signin/LogIn.h"
#include "backend/account/AccountManager.h"
#include "engine/core/World.h"
#include "foundation/helpers/Extensions.h"
#include "ui/Popup.h"

namespace accounts {
using backend::AccountManager;

void LoginManager::OnCreate() {
    AnswerWishesForMail(*this);
    loginButton->onClick.Bind(*this, &LoginManager::OnLogin);
    form->onFinish.Bind(*this, [this] { loginButton->Click(); });
    forgotPasswordButton->onClick.Bind(*resetPasswordPopup, &ui::Popup::Open);
    helpButton->onClick.Bind(*helpPopup, &ui::Popup::Open);
    screen->OnCancelReturn.Add(*this, [this](FlowPage&) { Hide(); });
    activation->wait->onActivated.Add(*this, [this](const auto& parent) { StartRoutine(GoOnActivated(parent)); });
}

void LoginManager::InitialSetup(const std::function<void()>& onSuccess) {
    Hide();
    if (AccountManager::Instance()->Parent()) onReadyToMain.Raise();
    foundation::Extensions::SelfInvoke(onSuccess);
}

void LoginManager::StartLoginFlow(LoginType type, bool enableToAllUsers) {
    const bool isParent = type == LoginType::ParentLogin;
    parentHeader->SetActive(isParent);
    forgotPasswordButton->GetObject().SetActive(isParent);
    teacherHeader->SetActive(!isParent);
    helpButton->GetObject().SetActive(!isParent);
    returnButton->GetObject().SetActive(enableToAllUsers);
    soundButton->SetActive(!enableToAllUsers);
    Show();
}

void LoginManager::OnPlayNow() { onReadyToMain.Raise(); }

void LoginManager::Show() {
    if (screen->IsActive()) return;
    screen->GetObject().SetActive(true);
    screen->OnPageEnter();
    SetWaiting(false);
    form->mailInput->Select();
}

void LoginManager::Hide() {
    if (screen->IsActive()) screen->OnPageExit();
    form->Clear();
    screen->GetObject().SetActive(false);
}

void LoginManager::OnLogin() {
    if (!form->Validate(PasswordRule::Any).empty()) return;
    SetWaiting(true);
    StartRoutine(LogInWith(form->Mail(), form->Password()));
}

engine::Routine<> LoginManager::LogInWith(std::string email, std::string password) {
    const auto [parent, message] = co_await LogIn(Proof::Password, email, password);
    if (parent) co_return co_await GoOn(parent);
    SetWaiting(false);
    const SignInError error = ToErrorType(message);
    if (error == SignInError::Unverified)
        activation->Show(email, password);
    else
        form->ShowError(error);
}

engine::Routine<> LoginManager::GoOn(std::shared_ptr<backend::ParentProfile> parent) {
    AccountManager::Instance()->LoadAccount(std::move(parent));
    OnLoginConfirm.Raise();
    co_await engine::NextFrame();
    onReadyToMain.Raise();
    Hide();
}

engine::Routine<> LoginManager::GoOnActivated(std::shared_ptr<backend::ParentProfile> parent) {
    AccountManager::Instance()->LoadAccount(std::move(parent));
    co_await engine::Seconds(1);
    activation->Hide();
    onUserActivated.Raise();
    Hide();
}

void LoginManager::SetWaiting(bool waiting) {
    waitOverlay->SetActive(waiting);
    loginButton->SetInteractable(!waiting);
    returnButton->SetInteractable(!waiting);
}

}  // namespace accounts
