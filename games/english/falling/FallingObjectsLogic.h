#pragma once

#include <vector>

#include "games/english/falling/FallingRound.h"
#include "games/english/flow/MinigameLogic.h"

namespace engine {
class Label;
}
namespace ui {
class PageDots;
}

namespace english {

class DraggableCatcher;
class FallingObject;
class TargetBar;

/// Things come down, and the cat's book catches the right ones.
class FallingObjectsLogic final : public MinigameLogic {
public:
    engine::Ref<engine::Object> fallingObjectsParent;  // as large as the screen, in the game's own units
    std::vector<engine::Ref<FallingObject>> fallingObjectsPool;
    engine::Ref<DraggableCatcher> catcher;
    engine::Ref<TargetBar> targetBar;
    engine::Ref<ui::PageDots> roundIndicators;
    engine::Ref<engine::Label> timerText;

    void ShowIntro();
    void PlayRoundWord();

    const FallingRound& Round() const { return current_; }
    bool IsRunning() const { return running_; }

private:
    void OnStart() override;
    void OnUpdate() override;
    void PrepareRound();
    void FitToScreen();
    engine::Routine<> OpenGame();
    engine::Routine<> GoToNextRound();
    void LaunchItem();
    void MoveItems(float delta);
    void CheckItem(FallingObject& item);
    engine::Routine<> ShowWrongCatch(engine::Ref<FallingObject> item);
    void EndRound();
    void ShowTime();

    FallingRound current_;
    std::size_t round_ = 0;
    int currentScore_ = 0, lastActivatedAnswerIndex_ = -1, shownSeconds_ = -1;
    float bound_ = 480, lastActivatedAnswerXPosition_ = 0, spawnCounter_ = 0;
    bool started_ = false, running_ = false, disabled_ = false;
};

MinigameLogic& BuildFalling(engine::Object& screen, MinigameServices& services, const MinigameInfo& info);

}  // namespace english
