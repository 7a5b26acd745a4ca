#pragma once

namespace engine {
class World;
}

namespace hub {

/// The scenes of this folder.
void AddScenes(engine::World& world);

}  // namespace hub
