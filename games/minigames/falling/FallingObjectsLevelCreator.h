#pragma once

#include <string>

#include "engine/core/Component.h"

namespace minigames::FallingObjects {

class GameManager;

/// Gives the game the level that it plays when there is no lesson, and then lets it begin.
class FallingObjectsLevelCreator final : public engine::Component {
public:
    std::string level;
    engine::Ref<GameManager> game;

private:
    void OnStart() override;
};

}  // namespace minigames::FallingObjects
