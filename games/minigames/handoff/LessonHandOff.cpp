#include "games/minigames/handoff/LessonHandOff.h"

#include "engine/core/World.h"
#include "foundation/helpers/Extensions.h"
#include "shell/games/GameHost.h"
#include "shell/games/IGame.h"

namespace minigames {

void LessonHandOff::Register(engine::World& world) {
    auto* host = world.Find<shell::GameHost>();
    if (!host) return;
    const auto& activities = host->InitComponent(game_);
    idsList_ = activities.Keys();
    levelsPaths_ = activities.Values();
    game_.OnGameStart.Raise();
}

std::string LessonHandOff::LevelName() const {
    return HasNext() ? foundation::Extensions::ReplaceAll(levelsPaths_.front(), "Assets/Resources/", "") : "";
}

void LessonHandOff::ReportStart() const {
    if (HasNext()) game_.OnActivityStart.Raise(idsList_.front());
}

void LessonHandOff::ReportEnd(bool passed) {
    if (!HasNext()) return;
    game_.OnActivityEnd.Raise(passed, std::string(idsList_.front()));
    if (!passed) return;
    idsList_.erase(idsList_.begin());
    levelsPaths_.erase(levelsPaths_.begin());
}

}  // namespace minigames
