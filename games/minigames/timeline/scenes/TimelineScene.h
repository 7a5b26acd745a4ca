#pragma once

namespace engine {
class Scene;
}

namespace minigames::Timeline {

void BuildTimelineScene(engine::Scene& scene);

}  // namespace minigames::Timeline
