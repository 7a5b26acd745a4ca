#pragma once

namespace engine {
class App;
}

namespace app {

/// Gives a scene that is started by itself what the app's own start would have prepared. It begins at once: the
/// settings of the backend come when they come, and the texts are those that came with the app.
/// A game that closes ends the app.
void PrepareStandalone(engine::App& app);

}  // namespace app
