#include "accounts/flow/OnboardingAnalytics.h"

#include "accounts/flow/FlowEvents.h"
#include "accounts/flow/VerticalFlowStateMachine.h"
#include "foundation/events/AppEventSystem.h"

namespace accounts {
using foundation::AppEventSystem, foundation::EventData, foundation::EventID;

void OnboardingAnalytics::RegisterOnboardingEvent() const {
    AppEventSystem::Invoke(EventID::EntryFlow::OnboardingPage, Report{{DataType::Page, Page}});
}

void OnboardingAnalytics::RegisterOnboardingEvent(const std::string& selection) const {
    AppEventSystem::Invoke(EventID::EntryFlow::OnboardingPage,
                           Report{{DataType::Page, Page}, {DataType::Selection, selection}});
}

void OnboardingAnalytics::RegisterOnboardingEvent(const std::string& selection, const std::string& question,
                                                  const std::string& answers) const {
    AppEventSystem::Invoke(EventID::EntryFlow::OnboardingPage, Report{{DataType::Page, Page},
                                                                      {DataType::Selection, selection},
                                                                      {DataType::Question, question},
                                                                      {DataType::Answers, answers}});
}

std::string FlowAnalytics::GetPageName(PageType page) {
    switch (page) {
        case PageType::Empty:
            return "App start";
        case PageType::Introduction:
            return "Welcome";
        case PageType::Welcome:
            return "Flow selection page";
        case PageType::LanguageSelect:
            return "Select language page";
        case PageType::Login:
            return "Login page";
        case PageType::Registration:
            return "Registration page";
        case PageType::RegistrationComplete:
            return "Congratulations page";
        case PageType::ChildFlow:
            return "Child flow page";
        case PageType::UserVerify:
            return "Verification page";
        default:
            return "Onboarding page";
    }
}

void FlowAnalytics::Relay(int appEvent, PageType page, const std::string& text) const {
    AppEventSystem::Invoke(appEvent, std::vector<std::string>{GetPageName(page), text});
}

void FlowAnalytics::OnCreate() {
    using Events = EventID::EntryFlow;
    const auto relayText = [this](EventKey key, int appEvent, PageType (VerticalFlowStateMachine::*page)() const) {
        FlowEvents::Register(key, *this, [=, this](const EventData& data) {
            if (const auto text = data.Fetch<std::string>()) Relay(appEvent, ((*stateMachine).*page)(), *text);
        });
    };
    relayText(EventKey::ButtonCTA, Events::OnboardingCTA, &VerticalFlowStateMachine::CurrentPage);
    relayText(EventKey::FlowError, Events::OnboardingError, &VerticalFlowStateMachine::CurrentPage);
    relayText(EventKey::OnboardingFlowEnter, Events::WhatsIncludedScroll, &VerticalFlowStateMachine::PreviousPage);
    FlowEvents::Register(EventKey::PageView, *this, [this](auto&) {
        Relay(Events::OnboardingPageView, stateMachine->CurrentPage(), GetPageName(stateMachine->PreviousPage()));
    });
    AppEventSystem::Register(Events::PrivacyPolicyPress, *this, [this](auto&) {
        AppEventSystem::Invoke(Events::PrivacyPolicyOpen, GetPageName(stateMachine->CurrentPage()));
    });
}

}  // namespace accounts
