#pragma once

namespace engine {
class Scene;
}

namespace avatar {

void BuildNameRoomScene(engine::Scene& scene);

}  // namespace avatar
