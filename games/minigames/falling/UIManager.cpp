#include "games/minigames/falling/UIManager.h"

#include "engine/core/World.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/show/Group.h"
#include "foundation/helpers/Extensions.h"
#include "games/minigames/falling/FallingObjectLevelData.h"
#include "games/minigames/falling/GameManager.h"
#include "shell/lessons/MiniGameBackToMainScript.h"
#include "ui/Counter.h"
#include "ui/Labels.h"
#include "ui/LateTaps.h"
#include "ui/ResultSheet.h"

namespace minigames::FallingObjects {
using namespace engine;
using Places = std::vector<Ref<Object>>;
namespace {

void ShowPictures(const Places& places, const std::vector<std::string>& sprites) {
    for (std::size_t i = 0; i < places.size(); ++i) {
        places[i]->SetActive(i < sprites.size());
        if (i < sprites.size()) places[i]->GetInChildren<Picture>(true)->SetSprite(sprites[i]);
    }
}

}  // namespace

void UIManager::StartChat() {
    secondJugglerChat->SetActive(false);
    Say(*firstJugglerChat);
}

/// A second tap, right after the one that brought the bubble, doesn't skip it.
void UIManager::Say(Object& chat) {
    chat.SetActive(true);
    StartRoutine(ui::AnswerLater(*chat.Get<Group>()));
}

void UIManager::OnChatButtonClick() {
    if (!firstChatPassed_) {
        firstChatPassed_ = true;
        return ShowQuestion(game->Level());
    }
    secondJugglerChat->SetActive(false);
    game->GoToGamePlace();
}

void UIManager::ShowQuestion(const FallingObjectLevelData& level) {
    ui::SetText(*gameQuestionText, level.question);
    ui::SetText(*secondBubbleText, level.question);
    firstJugglerChat->SetActive(false);
    Say(*secondJugglerChat);
    ShowPictures(elementsPlaces, level.correctObjectSprites);
    for (double delay = 0; const auto& place : elementsPlaces) {
        ClipPlayer& animation = *place->Get<ClipPlayer>();
        animation.SetEnabled(false);
        foundation::Extensions::Delay(*this, delay, [&animation] { animation.SetEnabled(true); });
        delay += 0.3;
    }
}

void UIManager::StartRound(float seconds) {
    levelTime_ = gameTime_ = seconds;
    stopTimer_ = false;
    home_ = GetWorld().Find<shell::MiniGameBackToMainScript>();
    topBar->SetActive(true);
    ShowScore();
}

void UIManager::ShowScore() {
    score->Set(game->score.Score());
    scoreStar->SetFill(game->score.PartOfTarget(), FillWay::Upwards);
}

void UIManager::ShowCatch(const Object& catcher) {
    ui::FlyTo(*score, catcher, 1, {}, [this] { ShowScore(); });
}

bool UIManager::IsWaiting() const { return home_ && home_->IsAsking(); }

void UIManager::OnUpdate() {
    if (stopTimer_ || IsWaiting()) return;
    gameTime_ -= float(GetWorld().clock.delta);
    fillBar->SetFill(gameTime_ / levelTime_);
    if (gameTime_ > 0) return;
    stopTimer_ = true;
    game->StopGame();
}

void UIManager::ShowResult() {
    ShowScore();
    (game->score.Passed() ? winPopUp : losePopUp)->Open(game->score.Score());
}

}  // namespace minigames::FallingObjects
