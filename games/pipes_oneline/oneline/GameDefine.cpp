#include "games/pipes_oneline/oneline/GameDefine.h"

#include <charconv>

#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "games/pipes_oneline/oneline/GameManager.h"
#include "shell/lessons/MiniGameBackToMainScript.h"

namespace OneLine {
using namespace engine;
namespace {

constexpr char kHintCount[] = "HintCount", kLevel[] = "OneLineQuill_level";
constexpr int kHintsAtFirst = 5;

int ReadNumber(const std::string& text) {
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

}  // namespace

void GameDefine::OnCreate() {
    if (auto* host = GetWorld().Find<shell::DailyHost>()) host->StartInitPGDailyGame(*this);
}

void GameDefine::OnStart() {
    GameManager& game = GetWorld().System<GameManager>();
    game.ChooseLevel(ReadNumber(GetWorld().System<Preferences>().GetText(kLevel, "199")));
    game.LoadDataSave();
    SetHintCount(HintCount());
    home->OnMiniGameReturnToMain.Add(*this, [this] { ExitGame(); });
    home->Show();
}

int GameDefine::HintCount() const { return GetWorld().System<Preferences>().GetInt(kHintCount, kHintsAtFirst); }

void GameDefine::SetHintCount(int count) {
    if (count < 0) return;
    GetWorld().System<Preferences>().SetInt(kHintCount, count);
    OnHintCountChange.Raise();
}

void GameDefine::Close(bool passed) {
    if (closed_) return;
    closed_ = true;
    if (onClose.Empty()) return GetWorld().Unload(GetObject().GetScene());
    onClose.Raise(*this, GameType, passed);
}

}  // namespace OneLine
