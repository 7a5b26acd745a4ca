#include "games/pipes_oneline/oneline/GameDefine.h"

#include "engine/core/World.h"
#include "engine/data/Preferences.h"

namespace OneLine {
using namespace engine;
namespace {

constexpr char kHintCount[] = "HintCount";
constexpr int kHintsAtFirst = 5;

auto LevelOf(const GameManager& game) {
    return std::tuple(game.currentGameType, game.currentPackType, game.currentLevel);
}

}  // namespace

void GameDefine::OnStart() {
    GameManager& game = GetWorld().System<GameManager>();
    game.ChooseLevel(shell::DailyLevel(GetWorld(), "OneLineQuill", 199));
    ofTheDay_ = LevelOf(game);
    game.LoadDataSave();
    SetHintCount(HintCount());
    DailyPuzzle::OnStart();
}

bool GameDefine::IsOfTheDay() const { return LevelOf(GetWorld().System<GameManager>()) == ofTheDay_; }

int GameDefine::HintCount() const { return GetWorld().System<Preferences>().GetInt(kHintCount, kHintsAtFirst); }

void GameDefine::SetHintCount(int count) {
    if (count < 0) return;
    GetWorld().System<Preferences>().SetInt(kHintCount, count);
    OnHintCountChange.Raise();
}

}  // namespace OneLine
