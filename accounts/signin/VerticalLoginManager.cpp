#include "accounts/signin/VerticalLoginManager.h"

#include "accounts/flow/FlowDataBank.h"
#include "accounts/flow/FlowEvents.h"
#include "accounts/signin/UserCodeValidator.h"
#include "backend/account/AccountManager.h"
#include "backend/account/AutologinRouter.h"
#include "backend/requests/RequestCaller.h"
#include "engine/core/World.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/log/Logger.h"

namespace accounts {
using backend::AccountManager, backend::RequestCaller;
using engine::WhileAlive;
using foundation::AppEventSystem, foundation::EventData, foundation::EventID, foundation::Pair;

void VerticalLoginManager::OnCreate() {
    FlowEvents::Register(EventKey::LoginDataSend, *this, &VerticalLoginManager::OnLoginRequest);
    FlowEvents::Register(EventKey::ValidateCodeRequest, *this, &VerticalLoginManager::OnCodeRequest);
    FlowEvents::Register(EventKey::ResetPasswordRequest, *this, &VerticalLoginManager::OnResetPasswordRequest);
    FlowEvents::Register(EventKey::SendActivationMail, *this, &VerticalLoginManager::SendActivationEmail);
    for (const EventKey key : {EventKey::LoginCancelled, EventKey::LoginActivationClose})
        FlowEvents::Register(key, *this, [this](auto&) { OnLoginCancelled(); });
}

void VerticalLoginManager::InitialSetup(const std::function<void()>& onSuccess) {
    if (AccountManager::Instance()->Parent()) {
        AppEventSystem::Invoke(EventID::EntryFlow::LoginAttempt, true);
        UserCodeValidator::ResetInfo();
        backend::AutologinRouter::Active = true;
        FlowEvents::Invoke(EventKey::AutoLogin);
    } else if (const auto mail = UserCodeValidator::IsMidValidate()) {
        UserCodeValidator::Initialize(*mail);
        HandleLoginError(SignInError::Unverified, "");
        FlowEvents::Invoke(EventKey::AutoLoginUnverified);
    } else {
        FlowEvents::Invoke(EventKey::NoAccountPresent);
    }
    foundation::Extensions::SelfInvoke(onSuccess);
}

void VerticalLoginManager::OnLoginRequest(const EventData& data) {
    const auto input = data.Fetch<SharedFlowInput>();
    if (!input) return;
    AppEventSystem::Invoke(EventID::EntryFlow::LoginAttemptBegin);
    const std::string email = TextIn(**input, RegDataKey::email);
    const std::string password = TakePassword(**input);
    RequestCaller::Instance()->RequestLoginViaPassword(
        email, password, WhileAlive(*this, [=, this](auto&) { FetchParent(Proof::Password, email); }),
        WhileAlive(*this, [=, this](auto, auto& message) { Refuse(Proof::Password, email, message); }));
}

void VerticalLoginManager::OnCodeRequest(const EventData& data) {
    const auto request = data.Fetch<Pair<std::string>>();
    if (!request) return;
    const std::string email = request->a, code = request->b;
    RequestCaller::Instance()->RequestLoginViaCode(
        email, code, WhileAlive(*this, [=, this](auto&) { FetchParent(Proof::Code, email); }),
        WhileAlive(*this, [=, this](auto, auto& message) { Refuse(Proof::Code, email, message); }));
}

void VerticalLoginManager::FetchParent(Proof proof, const std::string& email) {
    RequestCaller::Instance()->RequestParentProfile(
        WhileAlive(*this, [=, this](auto& parent) { AdvanceFromLogin(proof, parent); }),
        WhileAlive(*this, [=, this](auto, auto& message) { Refuse(proof, email, message); }));
}

void VerticalLoginManager::AdvanceFromLogin(Proof proof, const std::shared_ptr<backend::ParentProfile>& parent) {
    if (proof == Proof::Code) {
        FlowEvents::Invoke(EventKey::ValidateCodeResponse, Pair{true, std::string("success")});
        AppEventSystem::Invoke(EventID::EntryFlow::VerificationComplete);
    }
    UserCodeValidator::ResetInfo();
    AccountManager::Instance()->LoadAccount(parent, WhileAlive(*this, [this] {
                                                foundation::Extensions::Delay(*this, 0.33, [this] {
                                                    AppEventSystem::Invoke(EventID::EntryFlow::LoginAttempt, true);
                                                    FlowEvents::Invoke(EventKey::LoginComplete);
                                                    OnLoginConfirm.Raise();
                                                });
                                            }));
}

void VerticalLoginManager::Refuse(Proof proof, const std::string& email, const std::string& message) {
    const SignInError error = ToErrorType(message);
    foundation::Logger::LogError(this, std::string("Nobody is let in: ") + NameOf(error));
    if (proof == Proof::Code) {
        FlowEvents::Invoke(EventKey::ValidateCodeResponse, Pair{false, message});
    } else if (error == SignInError::Unverified) {
        UserCodeValidator::Initialize(email);
        FlowEvents::Invoke(EventKey::activationNeeded);
    }
    HandleLoginError(error, message);
}

void VerticalLoginManager::HandleLoginError(SignInError error, const std::string& message) {
    FlowEvents::Invoke(EventKey::LoginError, Pair{error, message});
    AppEventSystem::Invoke(EventID::EntryFlow::LoginError, NameOf(error));
    AppEventSystem::Invoke(EventID::EntryFlow::LoginAttempt, false);
}

void VerticalLoginManager::OnLoginCancelled() {
    if (!AccountManager::Instance()->Parent()) return;
    AccountManager::Instance()->LogOut();
    AppEventSystem::Invoke(EventID::User::UserSignout);
}

void VerticalLoginManager::SendActivationEmail(const EventData& data) {
    const auto email = data.Fetch<std::string>();
    if (!email) return;
    RequestCaller::Instance()->RequestVerificationCodeSend(*email);
    AppEventSystem::Invoke(EventID::EntryFlow::ResendVerification);
}

void VerticalLoginManager::OnResetPasswordRequest(const EventData& data) {
    const auto email = data.Fetch<std::string>();
    if (!email) return;
    RequestCaller::Instance()->RequestResetPasswordForUser(
        *email, [](bool) { FlowEvents::Invoke(EventKey::ResetPasswordSuccess); },
        [](auto, auto&) { FlowEvents::Invoke(EventKey::ResetPasswordFailed); });
}

}  // namespace accounts
