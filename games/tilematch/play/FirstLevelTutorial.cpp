#include "games/tilematch/play/FirstLevelTutorial.h"

#include <algorithm>

#include "engine/core/World.h"
#include "games/tilematch/levels/TrialPlayer.h"
#include "games/tilematch/play/GameController.h"
#include "games/tilematch/play/LevelView.h"
#include "ui/Finger.h"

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
    co_await Until([this] { return game->IsGameActive(); });
    co_await Seconds(kSecondsToLook);
    if (!game->IsGameActive() || !IsActive()) co_return;
    const int next = TrialPlayer(GetWorld().random).Choose(*game->Level());
    if (next < 0) co_return;
    BuildScope building(GetWorld());
    Object& pointer = ui::Finger(GetObject());
    pointer_ = pointer;
    pointer.GetTransform().SetWorldPosition(game->view->PositionOf(next));
    ui::TapAgain(pointer);
}

}  // namespace tilematch
