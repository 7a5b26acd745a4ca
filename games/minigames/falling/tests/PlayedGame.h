#pragma once

#include "games/minigames/common/tests/PlayedScene.h"
#include "games/minigames/falling/GameManager.h"
#include "games/minigames/falling/scenes/FallingObjectsScene.h"

namespace minigames::FallingObjects {

class PlayedGame final : public PlayedScene {
public:
    explicit PlayedGame(std::uint64_t seed = 1) : PlayedScene(BuildFallingObjectsScene, seed) {}

    GameManager& Game() { return *app.world.Find<GameManager>(); }
};

}  // namespace minigames::FallingObjects
