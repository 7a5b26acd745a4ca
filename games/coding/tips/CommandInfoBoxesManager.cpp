#include "games/coding/tips/CommandInfoBoxesManager.h"

#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "games/coding/editor/CodeItemObj.h"
#include "games/coding/editor/CodeManager.h"
#include "games/coding/editor/CommandBar.h"
#include "games/coding/game/TinkerpawDataHolder.h"
#include "shell/tutorials/HighlightOverlay.h"
#include "ui/Finger.h"

namespace Tinkerpaw {
using namespace engine;

void CommandInfoBoxesManager::OnCreate() {
    codeManager->OnBarCommandTouchDown.Add(*this, [this](CodeItemObj&) { ReportAllCommandsClicked(); });
    codeManager->OnAnyCommandStartedDragInBar.Add(*this, &CommandInfoBoxesManager::ReportAllCommandsClicked);
    holder->OnLevelDataLoaded.Add(*this, [this](const LevelData&) { ReportAllCommandsClicked(); });
}

void CommandInfoBoxesManager::StartTutorial() {
    CodeItemObj* const command = codeManager->bar->GetObject().GetInChildren<CodeItemObj>();
    if (!command || highlight_) return;
    SetBarIsInteractable(false);
    command->SetEnabled(true);
    auto& highlight = shell::AddHighlight(*this, *command);
    highlight.StartBreathing();
    highlight_ = highlight.GetObject();
    Object& hand = ui::Finger(*this);
    hand.GetTransform().SetWorldPosition(command->GetTransform().WorldPosition());
    ui::TapAgain(hand);
    hand_ = hand;
}

void CommandInfoBoxesManager::ReportAllCommandsClicked() {
    if (!highlight_) return;
    SetBarIsInteractable(true);
    highlight_->Destroy();
    hand_->Destroy();
}

void CommandInfoBoxesManager::SetBarIsInteractable(bool isInteractable) {
    const Object& bar = codeManager->bar->GetObject();
    for (CodeItemObj* item : bar.GetAllInChildren<CodeItemObj>(true)) item->SetEnabled(isInteractable);
    for (Button* button : bar.GetAllInChildren<Button>(true)) button->SetInteractable(isInteractable);
}

}  // namespace Tinkerpaw
