#pragma once

#include "engine/core/Scene.h"

namespace minigames::FallingObjects {

class FallingObject;
class GameManager;
class Player;

/// A circus cart on wheels.
Player& AddCatcher(engine::Scene& scene, GameManager& game);
/// Lies below the screen.
engine::Object& AddObjectCatcher(engine::Scene& scene, GameManager& game);
FallingObject& AddFallingObject(engine::Object& pool, GameManager& game);

}  // namespace minigames::FallingObjects
