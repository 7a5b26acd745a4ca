#include "games/tilematch/play/FirstLevelTutorial.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "games/tilematch/levels/TrialPlayer.h"
#include "games/tilematch/play/GameController.h"
#include "games/tilematch/play/LevelView.h"
#include "ui/Picture.h"

namespace tilematch {
using namespace engine;

void FirstLevelTutorial::StartTutorial() {
    FinishTutorial();
    if (IsActive()) running_ = StartRoutine(ShowLater());
}

void FirstLevelTutorial::FinishTutorial() {
    StopRoutine(running_);
    if (pointer_) pointer_->Destroy();
}

bool FirstLevelTutorial::IsActive() const {
    constexpr int kFirstLevel = 0;
    return game->LevelIndex() <= kFirstLevel &&
           std::ranges::none_of(game->Level()->Board().Tiles(),
                                [](const Tile& tile) { return tile.place == Tile::Place::Matched; });
}

Routine<> FirstLevelTutorial::ShowLater() {
    constexpr double kSecondsToLook = 1.2;
    constexpr float kWidth = 170;
    co_await Until([this] { return game->IsGameActive(); });
    co_await Seconds(kSecondsToLook);
    if (!game->IsGameActive() || !IsActive()) co_return;
    const int next = TrialPlayer(GetWorld().random).Choose(*game->Level());
    if (next < 0) co_return;
    BuildScope building(GetWorld());
    Object& pointer = ui::Picture(GetObject(), "ui/finger", {.name = "Hand", .pivot = {0.38f, 0.93f}, .width = kWidth});
    pointer_ = pointer;
    pointer.GetTransform().SetWorldPosition(game->view->PositionOf(next));
    const Vec2 tip = pointer.GetTransform().Position();
    Move(pointer, tip + Vec2{18, -42}, 0.55).SetEase(Ease::InOutSine).Swing(Tween::kEndless);
}

}  // namespace tilematch
