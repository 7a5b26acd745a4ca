#pragma once

namespace engine {
class Scene;
}

namespace avatar {

void BuildAvatarEditorScene(engine::Scene& scene);

}  // namespace avatar
