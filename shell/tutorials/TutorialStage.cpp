#include "shell/tutorials/TutorialStage.h"

#include <utility>

#include "engine/core/Object.h"
#include "engine/widgets/Button.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/log/Logger.h"
#include "shell/tutorials/GeneralTutorial.h"

namespace shell {

void TutorialStage::Begin(std::function<void()> onComplete) {
    onComplete_ = std::move(onComplete);
    onStart.Raise();
    Await();
}

void TutorialStage::End() {
    onComplete_ = {};
    onEnd.Raise();
}

void TutorialStage::CompleteStage() {
    if (const auto onComplete = std::exchange(onComplete_, {})) onComplete();
}

void PressButtonStage::Await() { completeButton->onClick.Add(*this, &PressButtonStage::CompleteStage); }

void TimedStage::Await() {
    foundation::Extensions::Delay(*this, time, [this] { CompleteStage(); });
}

void UniqueActionStage::Await() {
    if (action) {
        action->OnAction.Add(*this, &UniqueActionStage::CompleteStage);
        return;
    }
    foundation::Logger::LogError(this, "UniqueAction not set for " + GetObject().Name() + "! Skipping this stage...");
    CompleteStage();
}

void GeneralTutorialStage::Await() {
    tutorial->onTutorialEnd.Add(*this, &GeneralTutorialStage::CompleteStage);
    tutorial->StartTutorial();
}

}  // namespace shell
