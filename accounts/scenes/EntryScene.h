#pragma once

namespace engine {
class Scene;
}

namespace shell {
class SetupManager;
}

namespace accounts {

/// Starts the app behind a loading screen, in a scene that lets parents in.
shell::SetupManager& AddSetup(engine::Scene& scene);

/// "VerticalFlow": starts the app behind a loading screen, and then leads a new family in.
void BuildEntryScene(engine::Scene& scene);

}  // namespace accounts
