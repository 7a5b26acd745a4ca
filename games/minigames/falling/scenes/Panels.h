#pragma once

namespace engine {
class Scene;
}

namespace minigames::FallingObjects {

class GameManager;
class UIManager;

/// The host's speech bubbles, the bar above the round, and the popups at its end.
UIManager& AddPanels(engine::Scene& scene, GameManager& game);

}  // namespace minigames::FallingObjects
