#include "accounts/signin/VerticalRegistrationManager.h"

#include "accounts/flow/FlowDataBank.h"
#include "accounts/flow/FlowEvents.h"
#include "accounts/signin/SignInError.h"
#include "accounts/signin/UserCodeValidator.h"
#include "backend/account/AnalyticsIdentity.h"
#include "backend/requests/RequestCaller.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/language/LocalizationResolver.h"

namespace accounts {
using backend::RequestCaller;
using foundation::AppEventSystem, foundation::EventData, foundation::EventID;

void VerticalRegistrationManager::InitialSetup(const std::function<void()>& onSuccess) {
    foundation::Extensions::SelfInvoke(onSuccess);
}

void VerticalRegistrationManager::OnCreate() {
    FlowEvents::Register(EventKey::RegistrationDataSend, *this, &VerticalRegistrationManager::OnRegistrationDataSend);
    FlowEvents::Register(EventKey::ChildInviteRequest, *this, &VerticalRegistrationManager::HandleChildInvite);
}

void VerticalRegistrationManager::OnRegistrationDataSend(const EventData& data) {
    const auto input = data.Fetch<SharedFlowInput>();
    if (!input) return;
    AppEventSystem::Invoke(EventID::EntryFlow::RegistrationAttemptBegin);
    const std::string email = TextIn(**input, RegDataKey::email);
    const std::string newsletter = FlagIn(**input, RegDataKey::newsletter) ? "True" : "False";
    const auto goOnToCode = [email](bool) {
        AppEventSystem::Invoke(EventID::EntryFlow::SignUpConfirmed);
        AppEventSystem::Invoke(EventID::EntryFlow::RegistrationAttempt, true);
        UserCodeValidator::Initialize(email);
        FlowEvents::Invoke(EventKey::activationNeeded);
    };
    const auto refuse = [](auto, const std::string& message) {
        FlowEvents::Invoke(EventKey::RegistrationError, ToErrorType(message));
    };
    RequestCaller::Instance()->RequestRegisterUser(email, TakePassword(**input), "p", newsletter, "true",
                                                   GetWorld().System<backend::AnalyticsIdentity>().DistinctID,
                                                   goOnToCode, refuse);
}

void VerticalRegistrationManager::HandleChildInvite(const EventData& data) {
    const auto email = data.Fetch<std::string>();
    if (!email) return;
    const auto answer = [email = *email](bool isSent) {
        if (isSent) UserCodeValidator::Initialize(email);
        FlowEvents::Invoke(EventKey::ChildInviteSent, isSent);
    };
    RequestCaller::Instance()->RequestSendChildInvite(
        *email, foundation::LocalizationResolver::GameLanguage, [answer](auto&) { answer(true); },
        [answer](auto, auto&) { answer(false); });
}

}  // namespace accounts
