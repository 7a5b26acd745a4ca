#pragma once

namespace engine {
class Scene;
}

namespace minigames::DragAndDrop {

void BuildDragAndDropScene(engine::Scene& scene);

}  // namespace minigames::DragAndDrop
