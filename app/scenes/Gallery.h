#pragma once

namespace engine {
class Scene;
}

namespace app {

/// Shows every widget of the kit, moving and sounding, in two reading directions and both ways round of the phone.
void BuildGallery(engine::Scene& scene);

}  // namespace app
