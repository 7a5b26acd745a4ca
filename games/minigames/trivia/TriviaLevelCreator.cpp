#include "games/minigames/trivia/TriviaLevelCreator.h"

#include "engine/core/World.h"
#include "games/minigames/trivia/TriviaManager.h"
#include "shell/games/LevelFolder.h"

namespace minigames::Trivia {

void TriviaLevelCreator::StartGame() {
    manager->defaultLevel = pathForLevelData;
    manager->FirstGameSetUp();
}

void TriviaLevelCreator::GoOn(int by) {
    constexpr char kFolder[] = "Games_Data/Trivia/Levels";
    const int levels = int(shell::LevelsIn(GetWorld(), kFolder).size());
    place_ = (place_ + by + levels) % levels;
    pathForLevelData = shell::LevelAt(GetWorld(), kFolder, place_);
    GetObject().Get<engine::Label>()->SetText(pathForLevelData.substr(pathForLevelData.rfind('/') + 1));
    StartGame();
}

}  // namespace minigames::Trivia
