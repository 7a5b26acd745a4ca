#pragma once

namespace engine {
class Scene;
}

namespace ui {

/// Shows every widget of the kit.
void BuildGallery(engine::Scene& scene);

}  // namespace ui
