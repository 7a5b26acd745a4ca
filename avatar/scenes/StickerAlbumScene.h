#pragma once

namespace engine {
class Scene;
}

namespace avatar {

void BuildStickerAlbumScene(engine::Scene& scene);

}  // namespace avatar
