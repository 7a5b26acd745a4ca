#include "accounts/quiz/QuizFlow.h"

#include "accounts/flow/FlowProgressBar.h"
#include "accounts/flow/PageSwitcher.h"
#include "accounts/flow/VerticalFlowStateMachine.h"
#include "engine/core/Object.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/log/Logger.h"

namespace accounts {
using namespace engine;
using foundation::AppEventSystem;
using Events = foundation::EventID::EntryFlow;
using Texts = std::vector<std::string>;
namespace {

constexpr float kShareOfFlow = 0.8f;  // the account comes after it

}  // namespace

void QuizFlow::OnCreate() {
    page->onEnter.Add(*this, &QuizFlow::EnterPage);
    page->onExit.Add(*this, &QuizFlow::ExitPage);
    skipButton->onClick.Add(*this, &QuizFlow::SkipQuiz);
    std::erase_if(quizPages, [this](const auto& quizPage) {
        if (quizPage->IsEmpty()) foundation::Logger::LogError(this, "Nothing can be answered to " + quizPage->pageName);
        quizPage->GetObject().SetActive(false);
        return quizPage->IsEmpty();
    });
    for (const auto& quizPage : quizPages) {
        quizPage->OnAnswer.Add(*this, &QuizFlow::SaveAnswer);
        quizPage->OnBack.Add(*this, &QuizFlow::GoBack);
        quizPage->onEnter.Add(*this, [this] { switching_ = false; });
    }
}

void QuizFlow::OnStart() {
    if (!quizPages.empty()) switcher->EnterFirstPage(Current());
}

void QuizFlow::EnterPage() {
    if (quizPages.empty()) return page->PassOver();
    ShowPlace();
    AppEventSystem::Invoke(Events::QuizPageView, Texts{Current().pageName});
}

void QuizFlow::ExitPage() {
    if (!quizPages.empty()) AppEventSystem::Invoke(Events::QuizPageView, Texts{Current().pageName});
}

void QuizFlow::ShowPlace() {
    FlowProgressBar::UpdateProgressBar(kShareOfFlow * float(currentPageIndex_ + 1) / float(quizPages.size()));
    skipButton->GetObject().SetActive(currentPageIndex_ < skipQuizCutoffPoint);
}

void QuizFlow::SaveAnswer(const std::string& question, const std::string& answer) {
    if (skipping_) return;
    chosenAnswers_[question] = answer;
    if (!dynamic_cast<QuizStaticPage*>(&Current()))
        AppEventSystem::Invoke(Events::QuizAnswered, Texts{question, answer});
    Advance();
}

void QuizFlow::Advance() {
    if (switching_) return;
    if (currentPageIndex_ + 1 < int(quizPages.size())) return MoveToPage(currentPageIndex_ + 1, true);
    page->SendInput(RegDataKey::quiz_answers, chosenAnswers_);
}

void QuizFlow::GoBack() {
    if (switching_ || skipping_) return;
    if (currentPageIndex_ == 0) return page->OnCancel();
    MoveToPage(currentPageIndex_ - 1, false);
}

void QuizFlow::SkipQuiz() {
    if (switching_ || skipping_) return;
    if (skipQuizCutoffPoint >= int(quizPages.size()))
        return foundation::Logger::LogError(this, "skipQuizCutoffPoint must be smaller than the quiz pages count!");
    AppEventSystem::Invoke(Events::QuizSkipped, Current().pageName);
    if (skipQuizShowAll)
        StartRoutine(FlipThrough());
    else
        MoveToPage(skipQuizCutoffPoint, true);
}

Routine<> QuizFlow::FlipThrough() {
    constexpr double kSpeed = 3, kRest = 1.1;
    skipping_ = true;
    switcher->DelayActive = false;
    switcher->AnimationTimescale = kSpeed;
    while (currentPageIndex_ < skipQuizCutoffPoint) {
        Advance();
        co_await Seconds(switcher->AnimationTime() * kRest);
    }
    switcher->DelayActive = true;
    switcher->AnimationTimescale = 1;
    skipping_ = false;
}

void QuizFlow::MoveToPage(int target, bool forward) {
    switching_ = true;
    QuizPageBase& left = Current();
    currentPageIndex_ = target;
    while (!forward && Current().skipOnBack && currentPageIndex_ > 0) --currentPageIndex_;
    ShowPlace();
    if (!skipping_) AppEventSystem::Invoke(Events::QuizPageView, Texts{Current().pageName, left.pageName});
    switcher->Switch(left, Current(), forward ? VerticalFlowStateMachine::kForward : VerticalFlowStateMachine::kBack);
}

}  // namespace accounts
