#pragma once

namespace engine {
class Scene;
}

namespace blocknumber {

/// The number game: a badger carries number blocks into sums that open doors.
void BuildSumfallScene(engine::Scene& scene);
/// The same for who makes levels: with a button that saves the level as it stands, and one that goes back to that.
void BuildSumfallEditorScene(engine::Scene& scene);

}  // namespace blocknumber
