#include "accounts/signin/LogIn.h"

#include "accounts/flow/FlowEvents.h"
#include "backend/requests/RequestCaller.h"
#include "engine/core/World.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/links/MailOpener.h"
#include "ui/ToastMessage.h"

namespace accounts {
using backend::RequestCaller;
using foundation::AppEventSystem, foundation::EventData, foundation::EventID;
namespace {

void SendActivationEmail(const EventData& data) {
    const auto email = data.Fetch<std::string>();
    if (!email) return;
    const auto tell = [](auto, auto&) {
        engine::World::Current().System<ui::ToastMessage>().ShowToast("SignUp.BadLoginGeneralNotice", 4);
    };
    RequestCaller::Instance()->RequestVerificationCodeSend(
        *email, [](auto&) { foundation::MailOpener::OpenMailIfWanted(); }, tell);
    AppEventSystem::Invoke(EventID::EntryFlow::ResendVerification);
}

void ResetPassword(const EventData& data) {
    const auto email = data.Fetch<std::string>();
    if (!email) return;
    RequestCaller::Instance()->RequestResetPasswordForUser(
        *email,
        [](bool) {
            FlowEvents::Invoke(EventKey::ResetPasswordSuccess);
            foundation::MailOpener::OpenMailIfWanted();
        },
        [](auto, auto&) { FlowEvents::Invoke(EventKey::ResetPasswordFailed); });
}

}  // namespace

engine::Routine<LoginAnswer> LogIn(Proof proof, std::string email, std::string secret) {
    // The routine may end before the server answers.
    const auto answer = std::make_shared<LoginAnswer>();
    engine::Called answered;
    const auto refuse = [=, end = answered.Notice()](auto, const std::string& message) {
        answer->message = message;
        end();
    };
    const auto fetchParent = [=, end = answered.Notice()](const std::string&) {
        RequestCaller::Instance()->RequestParentProfile(
            [=](const auto& parent) {
                answer->parent = parent;
                end();
            },
            refuse);
    };
    RequestCaller& caller = *RequestCaller::Instance();
    if (proof == Proof::Password)
        caller.RequestLoginViaPassword(email, secret, fetchParent, refuse);
    else
        caller.RequestLoginViaCode(email, secret, fetchParent, refuse);
    co_await answered;
    co_return *answer;
}

void AnswerWishesForMail(engine::Component& owner) {
    FlowEvents::Register(EventKey::SendActivationMail, owner, SendActivationEmail);
    FlowEvents::Register(EventKey::ResetPasswordRequest, owner, ResetPassword);
}

}  // namespace accounts
