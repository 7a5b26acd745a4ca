#pragma once

#include "foundation/tests/PlayedApp.h"
#include "games/minigames/falling/GameManager.h"
#include "games/minigames/falling/scenes/FallingObjectsScene.h"
#include "shell/games/tests/TestLesson.h"

namespace minigames::FallingObjects {

using shell::TestLesson;

/// The game as a child has it before itself.
class PlayedGame final : public foundation::PlayedApp {
public:
    explicit PlayedGame(std::uint64_t seed = 1) : PlayedApp({.width = 1920, .height = 1080, .seed = seed}) {}

    TestLesson& AddLesson(TestLesson::Activities activities) {
        return TestLesson::AddTo(app.world, std::move(activities));
    }
    void Start() { app.world.Build("Game", BuildFallingObjectsScene); }
    GameManager& Game() { return *app.world.Find<GameManager>(); }
};

}  // namespace minigames::FallingObjects
