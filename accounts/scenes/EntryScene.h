#pragma once

namespace engine {
class Scene;
}

namespace accounts {

/// "VerticalFlow": starts the app behind a loading screen, and then leads a new family in.
void BuildEntryScene(engine::Scene& scene);

}  // namespace accounts
