#include "games/grid3d/flow/ProgressTracker.h"

#include <optional>
#include <utility>

#include "engine/core/World.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/screens/ScreenSwapper.h"
#include "games/grid3d/flow/GameManager.h"

namespace grid3d {
namespace {

constexpr int kLevels = 34;

}  // namespace

void ProgressTracker::OnStart() {
    lesson_.Register(GetWorld());
    if (!SetNewActivity()) return;
    LoadGameScene();
    lesson_.ReportReady();
    lesson_.ReportStart();
}

void ProgressTracker::OnDestroy() {
    if (attempt_) GetWorld().Unload(*attempt_);
}

/// False when the level can't be played; the lesson closes the game then.
bool ProgressTracker::SetNewActivity() {
    std::optional<LevelData> level;
    if (lesson_.HasLesson())
        level = lesson_.LoadLevel(LevelData{});
    else
        level = LevelData::Load(GetWorld(),
                                "Games_Data/Glimmer/Levels/Level_" + std::to_string(ownLevels_++ % kLevels + 1));
    if (!level) return false;
    level_ = std::move(*level);
    isPassed_ = false;
    return true;
}

void ProgressTracker::CompleteActivity() {
    if (std::exchange(isPassed_, true)) return;
    lesson_.ReportEnd(true);
}

void ProgressTracker::CompleteLevel() {
    if (isChanging_) return;
    if (lesson_.HasLesson() && !lesson_.HasNext()) {
        isChanging_ = true;
        return OnGameClose.Raise();
    }
    if (!SetNewActivity()) return;
    SwapToGameScene();
    lesson_.ReportStart();
}

void ProgressTracker::ReloadLevel() {
    if (isChanging_) return;
    foundation::AppEventSystem::Invoke(foundation::EventID::Games::GameRestart);
    SwapToGameScene();
    if (!isPassed_) lesson_.ReportStart();  // a child may play a passed level again for joy
}

void ProgressTracker::SwapToGameScene() {
    isChanging_ = true;
    const auto load = [this, life = Life()] {
        if (!life.Alive()) return;
        LoadGameScene();
        isChanging_ = false;
    };
    if (foundation::ScreenSwapper::instance)
        foundation::ScreenSwapper::instance->SwapScreens("Default", load);
    else
        load();
}

void ProgressTracker::LoadGameScene() {
    if (attempt_) GetWorld().Unload(*attempt_);
    attempt_ = GetWorld().Build("GlimmerLevel", [this](engine::Scene& scene) { BuildAttempt(scene, level_, *this); });
}

}  // namespace grid3d
