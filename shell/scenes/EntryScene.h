#pragma once

namespace engine {
class Scene;
}

namespace shell {

/// "VerticalFlow": starts the app behind a loading screen, and then welcomes the family.
void BuildEntryScene(engine::Scene& scene);

}  // namespace shell
