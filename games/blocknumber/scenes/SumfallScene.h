#pragma once

namespace engine {
class Scene;
}

namespace blocknumber {

/// The number game: a badger carries number blocks into sums that open doors.
void BuildSumfallScene(engine::Scene& scene);

}  // namespace blocknumber
