#include "games/minigames/falling/UIManager.h"

#include "engine/core/World.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Shakes.h"
#include "foundation/helpers/Extensions.h"
#include "games/minigames/falling/FallingObjectLevelData.h"
#include "games/minigames/falling/GameManager.h"
#include "ui/Labels.h"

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
    firstJugglerChat->SetActive(true);
    secondJugglerChat->SetActive(false);
}

void UIManager::OnChatButtonClick() {
    if (!firstChatPassed_) {
        firstChatPassed_ = true;
        return ShowQuestion(game->LoadResources());
    }
    secondJugglerChat->SetActive(false);
    game->GoToGamePlace();
}

void UIManager::ShowQuestion(const FallingObjectLevelData& level) {
    ui::SetText(*gameQuestionText, level.question);
    ui::SetText(*secondBubbleText, level.question);
    firstJugglerChat->SetActive(false);
    secondJugglerChat->SetActive(true);
    ShowPictures(reminders, level.correctObjectSprites);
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
    topBar->SetActive(true);
    ShowScore();
}

void UIManager::ShowScore() {
    scoreText->SetText(std::to_string(game->score.Score()));
    scoreStar->SetFill(game->score.PartOfTarget(), FillWay::Upwards);
}

void UIManager::OnUpdate() {
    if (stopTimer_) return;
    gameTime_ -= float(GetWorld().clock.delta);
    fillBar->SetFill(gameTime_ / levelTime_);
    if (gameTime_ > 0) return;
    stopTimer_ = true;
    game->StopGame();
}

void UIManager::ShowResult() {
    const bool won = game->score.Passed();
    (won ? winPopUp : losePopUp)->Open();
    StartRoutine(CountUp(won ? finishWinScoreText : finishLoseScoreText, won ? 0.1 : 0));
}

Routine<> UIManager::CountUp(Ref<Label> label, double afterSeconds) {
    label->SetText("0");
    if (afterSeconds > 0) co_await Seconds(afterSeconds);
    for (int shown = 1; shown <= game->score.Score(); ++shown) {
        label->SetText(std::to_string(shown));
        co_await Seconds(0.01);
    }
}

}  // namespace minigames::FallingObjects
