#pragma once

namespace engine {
class Object;
}

namespace shell {

/// The template of the hub's sounds, for foundation::SpacesSoundsInit. Each subject has a loop under its own name.
engine::Object& MakeLobbySounds(engine::Object& parent);

}  // namespace shell
