#pragma once

namespace engine {
class App;
}

namespace app {

/// Gives a scene that is started by itself what the app's own start would have prepared: the built-in settings and a
/// language. Nothing is asked of a server. A game that is closed ends the app.
void PrepareStandalone(engine::App& app);

}  // namespace app
