#include "accounts/signin/VerticalLoginManager.h"

#include "accounts/flow/FlowDataBank.h"
#include "accounts/flow/FlowEvents.h"
#include "accounts/signin/UserCodeValidator.h"
#include "backend/account/AccountManager.h"
#include "backend/account/AutologinRouter.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/log/Logger.h"

namespace accounts {
using backend::AccountManager;
using foundation::AppEventSystem, foundation::EventData, foundation::EventID, foundation::Pair;

void VerticalLoginManager::OnCreate() {
    FlowEvents::Register(EventKey::LoginDataSend, *this, &VerticalLoginManager::OnLoginRequest);
    FlowEvents::Register(EventKey::ValidateCodeRequest, *this, &VerticalLoginManager::OnCodeRequest);
    for (const EventKey key : {EventKey::LoginCancelled, EventKey::LoginActivationClose})
        FlowEvents::Register(key, *this, [this](auto&) { OnLoginCancelled(); });
    AnswerWishesForMail(*this);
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
    StartRoutine(Try(Proof::Password, TextIn(**input, RegDataKey::email), TakePassword(**input)));
}

void VerticalLoginManager::OnCodeRequest(const EventData& data) {
    if (const auto request = data.Fetch<Pair<std::string>>()) StartRoutine(Try(Proof::Code, request->a, request->b));
}

engine::Routine<> VerticalLoginManager::Try(Proof proof, std::string email, std::string secret) {
    const auto [parent, message] = co_await LogIn(proof, email, std::move(secret));
    const SignInError error = ToErrorType(message);
    if (!parent) foundation::Logger::LogError(this, std::string("Nobody is let in: ") + NameOf(error));

    if (proof == Proof::Code) {
        FlowEvents::Invoke(EventKey::ValidateCodeResponse, Pair{bool(parent), parent ? "success" : message});
        if (parent) AppEventSystem::Invoke(EventID::EntryFlow::VerificationComplete);
    } else if (!parent && error == SignInError::Unverified) {
        UserCodeValidator::Initialize(email);
        FlowEvents::Invoke(EventKey::activationNeeded);
    }
    if (!parent) co_return HandleLoginError(error, message);
    co_await AdvanceFromLogin(parent);
}

engine::Routine<> VerticalLoginManager::AdvanceFromLogin(std::shared_ptr<backend::ParentProfile> parent) {
    UserCodeValidator::ResetInfo();
    engine::Called loaded;
    AccountManager::Instance()->LoadAccount(parent, loaded.Notice());
    co_await loaded;
    co_await engine::Seconds(0.33);
    AppEventSystem::Invoke(EventID::EntryFlow::LoginAttempt, true);
    FlowEvents::Invoke(EventKey::LoginComplete);
    OnLoginConfirm.Raise();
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

}  // namespace accounts
