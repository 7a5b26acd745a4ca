#pragma once

#include "games/minigames/falling/GameManager.h"
#include "games/minigames/falling/scenes/FallingObjectsScene.h"
#include "shell/games/tests/PlayedScene.h"

namespace minigames::FallingObjects {

class PlayedGame final : public shell::PlayedScene {
public:
    explicit PlayedGame(std::uint64_t seed = 1) : PlayedScene(BuildFallingObjectsScene, seed) {}

    GameManager& Game() { return *app.world.Find<GameManager>(); }
};

}  // namespace minigames::FallingObjects
