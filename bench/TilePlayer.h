#pragma once

namespace engine {
class App;
}

namespace bench {

/// A child that wins ten levels of the tile match, and tells after each how much memory is held.
void PlayTiles(engine::App& app);

}  // namespace bench
