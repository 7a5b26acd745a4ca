#pragma once

namespace engine {
class Scene;
}

namespace minigames::Maze {

void BuildMazeScene(engine::Scene& scene);

}  // namespace minigames::Maze
