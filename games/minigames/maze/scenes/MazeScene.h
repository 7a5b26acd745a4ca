#pragma once

namespace engine {
class Scene;
}

namespace minigames::Maze {

void BuildMazeScene(engine::Scene& scene);
/// The same questions in rooms to walk through.
void BuildMazeRooms(engine::Scene& scene);

}  // namespace minigames::Maze
