#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/show/Picture.h"
#include "games/tilematch/levels/LevelDatabase.h"
#include "games/tilematch/rules/LevelController.h"
#include "shell/screens/DailyGame.h"

namespace ui {
class Popup;
class ResultSheet;
}  // namespace ui

namespace tilematch {

class AudioController;
class TileBehavior;

/// The puzzle of the playground: loads the level that the door has left for it, shows what the rules say, and tells how
/// it ended.
class GameController final : public engine::Component, public shell::IPlaygroundDaily {
public:
    static constexpr char kTypeName[] = "tilematch::GameController";
    static constexpr char GameType[] = "TileMatch";

    engine::Template tileTemplate;
    engine::Ref<engine::Object> board, dock;
    engine::Ref<engine::Picture> ground;
    std::vector<engine::Ref<engine::Object>> slots, outlines;  // of the dock
    engine::Ref<AudioController> audio;
    engine::Ref<ui::Popup> exitGamePopup;
    engine::Ref<ui::ResultSheet> completePopup, tryAgainPopup;

    /// None before the first level.
    const LevelController* Level() const { return level_ ? &*level_ : nullptr; }
    int LevelIndex() const { return levelIndex_; }
    /// The tiles have come, and answer.
    bool IsGameActive() const;

    void LoadLevel(int index);
    void ReplayLevel() { LoadLevel(levelIndex_); }
    /// Leaves, not passed or passed. Only the first one counts.
    void ExitGame() { Close(false); }
    void CompleteGame() { Close(true); }
    void OnObjectClicked(int tile);

private:
    void OnStart() override;
    void OnUpdate() override;
    int GetLevelInfo() const;
    int ChooseLevel(int index);
    void SaveWin();
    void SpawnTiles();
    void ShowTiles();
    void ShowLinks();
    void ShowFreeSlots();
    void PlaySpawnAnimation();
    void ShowEnd();
    void Close(bool passed);

    LevelDatabase database_;
    std::optional<LevelController> level_;
    int levelIndex_ = 0;
    std::size_t inDock_ = 0;  // tiles that were there at the last look
    float cell_ = 0;          // units
    engine::Vec2 middle_;
    std::vector<engine::Ref<TileBehavior>> tiles_;  // may be more than the level has
    double spawning_ = 0;                           // seconds until it can be played
    bool closed_ = false;
};

}  // namespace tilematch
