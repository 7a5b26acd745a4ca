#include "shell/tutorials/InteractiveTutorial.h"

#include "foundation/log/Logger.h"
#include "shell/tutorials/TutorialStage.h"

namespace shell {

void InteractiveTutorial::OnStart() {
    if (!stages.empty()) BeginStage();
}

void InteractiveTutorial::BeginStage() {
    stages[currentStage_]->Begin([this] {
        if (isComplete_) return;
        stages[currentStage_]->End();
        ++currentStage_ < stages.size() ? BeginStage() : CompleteTutorial();
    });
}

void InteractiveTutorial::AutoComplete() {
    if (isComplete_) return;
    skipped_ = true;
    CompleteTutorial();
}

void InteractiveTutorial::CompleteTutorial() {
    isComplete_ = true;
    foundation::Logger::Log(this, skipped_ ? "Skipped" : "Done");
    OnTutorialEnd.Raise();
}

}  // namespace shell
