#pragma once

namespace engine {
class App;
}

namespace bench {

/// A child goes into the hall of the main scene, where 40 things more than usual move, and walks to and fro for a
/// minute. Returns when it has come there.
void WalkThroughHall(engine::App& app);

}  // namespace bench
