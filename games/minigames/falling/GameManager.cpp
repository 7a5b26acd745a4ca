#include "games/minigames/falling/GameManager.h"

#include "engine/core/World.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/Moves.h"
#include "foundation/log/Logger.h"
#include "games/minigames/falling/CameraHandler.h"
#include "games/minigames/falling/FallingObject.h"
#include "games/minigames/falling/FallingObjectsAudio.h"
#include "games/minigames/falling/Player.h"
#include "games/minigames/falling/Spawner.h"
#include "games/minigames/falling/UIManager.h"

namespace minigames::FallingObjects {
using namespace engine;
using foundation::Logger;

void GameManager::OnStart() {
    introPlace_ = backgroundParent->GetTransform().Position();
    lesson_.Register(GetWorld());
    PreloadPictures();
    audio->PlayMusicA();
}

/// They are read while the host says hello.
void GameManager::PreloadPictures() {
    for (const std::string& sprite : LoadResources().correctObjectSprites)
        GetWorld().System<Pictures>().Preload(sprite.substr(0, sprite.find('/')));
}

const FallingObjectLevelData& GameManager::LoadResources() {
    level_ = defaultData;
    if (!lesson_.HasNext()) return level_;
    if (const auto level = FallingObjectLevelData::Load(GetWorld(), lesson_.LevelName())) level_ = *level;
    return level_;
}

void GameManager::GoToGamePlace() {
    audio->BeginGame();
    StartRoutine(RaiseBackground());
}

Routine<> GameManager::RaiseBackground() {
    Transform& background = backgroundParent->GetTransform();
    const Vec2 place = gamePlace->GetTransform().Position();
    while (background.Position().y < place.y) {
        background.SetPosition({place.x, background.Position().y + cameraSpeed / 100});
        co_await NextFrame();
    }
    background.SetPosition(place);
    catcher->RollIn();
    StartGame();
}

void GameManager::StartGame() {
    score.targetScore = level_.passingGrade;
    spawner->FillPools(level_);
    for (const auto& hint : arrowHints) {
        hint->GetObject().SetActive(true);
        hint->Play("Hint");
    }
    bottomCatcher->SetActive(true);
    StartRound();
}

void GameManager::StartRound() {
    lesson_.ReportStart();
    running_ = true;
    score.Restart();
    ui->StartRound(levelTime);
    spawner->StartThrowing();
    audio->StartLaughing();
}

void GameManager::Catch(FallingObject& picture) {
    if (!running_ || !spawner->Return(picture)) return;
    if (picture.objectType == ObjType::Correct)
        CatchCorrect();
    else
        CatchWrong();
    ui->ShowScore();
}

void GameManager::CatchCorrect() {
    audio->PlayCorrect();
    const bool passedBefore = score.Passed();
    score.CountCorrect();
    if (!passedBefore && score.Passed()) audio->PlayTargetReached();
    correctEffect->Play();
    catcher->Rejoice();
}

void GameManager::CatchWrong() {
    Logger::Log(this, "wrong");
    audio->PlayWrong();
    score.CountWrong();
    camera->Shake(cameraShakeDuration, cameraShakePower);
    catcher->Wince();
}

void GameManager::StopGame() {
    running_ = false;
    audio->PlayEnd();
    catcher->SetGameRunning(false);
    spawner->StopThrowing();
    ui->ShowResult();
    lesson_.ReportEnd(score.Passed());
}

void GameManager::ResetGame() {
    ++numOfGameTries_;
    spawner->ReturnAll();
    catcher->SetGameRunning(true);
    audio->PlayRetry();
    StartRound();
}

void GameManager::ContinueButton() {
    Logger::Log(this, "FALLING OBJECT NUM OF TRIES :" + std::to_string(numOfGameTries_));
    Logger::Log(this, "FALLING OBJECTScore :" + std::to_string(score.Score()));
    if (lesson_.HasNext())
        StartRoutine(GoToNextLevel());
    else
        OnGameClose.Raise();
}

/// Back up to the host, who asks the next question.
Routine<> GameManager::GoToNextLevel() {
    constexpr double kSeconds = 1.2;
    audio->PlayMusicA();
    ui->topBar->SetActive(false);
    spawner->ReturnAll();
    const Vec2 way = introPlace_ - backgroundParent->GetTransform().Position();
    Move(*catcher, catcher->GetTransform().Position() + way, kSeconds).SetEase(Ease::InOutSine);
    co_await Move(*backgroundParent, introPlace_, kSeconds).SetEase(Ease::InOutSine);
    ui->ShowQuestion(LoadResources());
}

}  // namespace minigames::FallingObjects
