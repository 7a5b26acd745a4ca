#include "analytics/events/EventRules.h"

#include "analytics/events/Properties.h"
#include "foundation/events/EventID.h"

namespace analytics {
namespace {

using foundation::EventData, foundation::Pair;
using Values = EventRule::Values;
using Text = std::string;
using Texts = std::vector<std::string>;
using backend::ProgressData;

template <class T>
Values ToValues(const T& value) {
    return {value};
}
Values ToValues(const Texts& texts) { return {texts.begin(), texts.end()}; }
Values ToValues(const Pair<int, Text>& pair) { return {pair.a, pair.b}; }
Values ToValues(const ProgressData& progress) { return LessonValues(progress); }

template <class T>
std::optional<Values> Read(const EventData& data) {
    const auto payload = data.Fetch<T>();
    return payload ? std::optional(ToValues(*payload)) : std::nullopt;
}

}  // namespace

Values LessonValues(const ProgressData& progress) {
    return {ProgressData::SubjectToName(progress.Subject), progress.Course, progress.Lesson};
}

const std::vector<EventRule>& EventRules() {
    using namespace Properties;
    using Analytics = foundation::EventID::Analytics;
    using Entry = foundation::EventID::EntryFlow;
    using Games = foundation::EventID::Games;
    using Lobby = foundation::EventID::LobbyFlow;
    using Notifications = foundation::EventID::Notifications;
    using User = foundation::EventID::User;
    static const std::vector<const char*> lesson{LessonEvents::Subject, LessonEvents::Course, LessonEvents::Lesson};
    static const std::vector<EventRule> rules{
        // The family and its children.
        {.heard = User::ExpSet,
         .reads = Read<int>,
         .stores = {TotalExp},
         .raises = Analytics::ExpSet,
         .forwards = true},
        {.heard = User::TestingStatusAcquired,
         .reads = Read<bool>,
         .stores = {TestingUser},
         .raises = Analytics::UserTestingStatus,
         .forwards = true},
        {.heard = User::AdventureUpdate, .raises = Analytics::AdventuresProgressUpdate, .forwards = true},
        {.heard = User::EnteredViaDeepLink,
         .reads = Read<Text>,
         .stores = {DeepLink::Vendor},
         .raises = Analytics::EnteredViaDeepLink},
        {.heard = User::FamilyIDSet, .raises = Analytics::FamilyIDSet, .forwards = true},
        {.heard = User::ChildAdded, .reads = Read<int>, .stores = {General::ChildNum}, .raises = Analytics::ChildAdded},
        {.heard = User::LanguageSelect,
         .reads = Read<Text>,
         .stores = {General::Language},
         .raises = Analytics::LanguageSelect},
        {.heard = User::EnterParentalArea, .raises = Analytics::EnterParentalArea},

        // The way in.
        {.heard = Entry::OnboardingPageView,
         .reads = Read<Texts>,
         .stores = {PageView::Page, PageView::PreviousPage},
         .raises = Analytics::OnboardingPageView},
        {.heard = Entry::OnboardingCTA,
         .reads = Read<Texts>,
         .stores = {CTAClicked::Page, CTAClicked::Action},
         .raises = Analytics::OnboardingCTA},
        {.heard = Entry::OnboardingError,
         .reads = Read<Texts>,
         .stores = {OnboardingError::Page, OnboardingError::Error},
         .raises = Analytics::OnboardingError},
        {.heard = Entry::WhatsIncludedScroll,
         .reads = Read<Texts>,
         .stores = {WhatsIncluded::ScrollFrom, WhatsIncluded::ScrollTo},
         .raises = Analytics::WhatsIncludedScroll},
        {.heard = Entry::QuizAnswered,
         .reads = Read<Texts>,
         .stores = {Quiz::Question, Quiz::Answer},
         .raises = Analytics::OnQuestionAnswered},
        {.heard = Entry::QuizPageView,  // the first page has none before it
         .reads = Read<Texts>,
         .stores = {Onboarding::CurrentPage, Onboarding::PreviousPage},
         .raises = Analytics::QuizPageView},
        {.heard = Entry::QuizSkipped,
         .reads = Read<Text>,
         .stores = {Onboarding::CurrentPage},
         .raises = Analytics::QuizSkipped},
        {.heard = Entry::LoginPageReached, .reads = Read<Text>, .stores = {SignupLogin::Origin}},
        {.heard = Entry::RegistrationPageReached, .reads = Read<Text>, .stores = {SignupLogin::Origin}},
        {.heard = Entry::LoginError, .reads = Read<Text>, .stores = {SignupLogin::Error}},
        {.heard = Entry::RegistrationAttempt,
         .reads = Read<bool>,
         .stores = {SignupLogin::Attempt},
         .raises = Analytics::RegistrationComplete,
         .sends = {SignupLogin::Attempt, SignupLogin::Origin}},
        {.heard = Entry::ResendVerification, .raises = Analytics::ResendVerification},
        {.heard = Entry::VerificationComplete, .raises = Analytics::VerificationComplete},
        {.heard = Entry::PrivacyPolicyOpen,
         .reads = Read<Text>,
         .stores = {PrivacyPolicy::Page},
         .counts = PrivacyPolicy::TimesClicked,
         .raises = Analytics::PrivacyPolicyOpen,
         .sends = {PrivacyPolicy::TimesClicked, PrivacyPolicy::Page}},

        // The main scene.
        {.heard = Lobby::SessionStart, .raises = Analytics::SessionStart},
        {.heard = Lobby::EnterProfile, .raises = Analytics::EnterProfile, .inNextFrame = true},
        {.heard = Lobby::BackToProfile, .raises = Analytics::BackToProfile, .inNextFrame = true},
        {.heard = Lobby::EnterHallway, .raises = Analytics::EnterHallway, .inNextFrame = true},
        {.heard = Lobby::LessonInitiated,
         .reads = Read<ProgressData>,
         .stores = lesson,
         .sets = {{LessonEvents::LevelsCompleted, "None"}},
         .counts = LobbyEvents::LessonsEntered,
         .raises = Analytics::LessonInitiated},
        {.heard = Lobby::InstructionsInitiated,
         .reads = Read<ProgressData>,
         .stores = lesson,
         .sets = {{LessonEvents::InstructionsOnLevel, true}},
         .raises = Analytics::InstructionsInitiated},
        {.heard = Lobby::PlayPressed,
         .reads = Read<Texts>,
         .stores = {LobbyEvents::Subject, LobbyEvents::Game},
         .raises = Analytics::PlayPressed},
        {.heard = Lobby::DoorEnter,
         .reads = Read<Text>,
         .stores = {LobbyEvents::Subject},
         .raises = Analytics::DoorEnter,
         .sends = {LobbyEvents::Subject, LobbyEvents::Game}},
        {.heard = Lobby::LockedProgressPopup, .raises = Analytics::LockedProgressPopup},
        {.heard = Lobby::RatingPopupRate, .reads = Read<int>, .stores = {General::Rating}},
        {.heard = Lobby::RatingPopupExited,
         .reads = Read<Text>,
         .stores = {General::RatingExit},
         .raises = Analytics::RatingPopupExited,
         .sends = {General::RatingExit, General::Rating}},
        {.heard = Lobby::ClaimReward,
         .reads = Read<Pair<int, Text>>,
         .stores = {LobbyEvents::RewardDay, LobbyEvents::RewardDesc},
         .raises = Analytics::ClaimReward},

        // Pages outside of the app.
        {.heard = Lobby::PlaygroundEnter, .counts = PlaygroundEnterTimes, .raises = Analytics::PlaygroundEnter},
        {.heard = Lobby::PlaygroundExit, .raises = Analytics::PlaygroundExit},
        {.heard = Lobby::TalecraftEnter, .counts = TalecraftEnterTimes, .raises = Analytics::TalecraftEnter},
        {.heard = Lobby::TalecraftExit, .raises = Analytics::TalecraftExit},
        {.heard = Lobby::TalecraftCompleteStory,
         .reads = Read<Text>,
         .stores = {General::TalecraftData},
         .counts = TalecraftCompleteTimes,
         .raises = Analytics::TalecraftComplete},

        // Games.
        {.heard = Games::AdventureInitiated,
         .reads = Read<int>,
         .stores = {Adventures::AdventureNum},
         .sets = {{Adventures::ItemsCollected, 0}, {Adventures::HintsNum, 0}},
         .raises = Analytics::AdventureInitiated},
        {.heard = Games::AdventureEnded,
         .reads = Read<bool>,
         .stores = {Adventures::Completed},
         .raises = Analytics::AdventureEnded,
         .sends = {Adventures::AdventureNum, Adventures::Completed, Adventures::HintsNum, Adventures::Hints,
                   Adventures::ItemsCollected}},
        {.heard = Games::AdventureHintTriggered,
         .reads = Read<Text>,
         .stores = {Adventures::Hints},
         .counts = Adventures::HintsNum},
        {.heard = Games::AdventureItemGet, .counts = Adventures::ItemsCollected},
        {.heard = Games::GameRestart, .counts = LessonEvents::Replays},
        {.heard = Games::LevelCompleted, .sets = {{LessonEvents::LevelsCompleted, "Partial"}}},

        {.heard = Notifications::NotificationEnter,
         .reads = Read<Text>,
         .stores = {General::NotificationEntered},
         .raises = Analytics::NotificationEntered},
    };
    return rules;
}

}  // namespace analytics
