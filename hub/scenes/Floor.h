#pragma once

#include "engine/math/Geometry.h"

namespace engine {
class Object;
}

namespace hub {

class Space;

/// Walls round the floor of a room, which nobody sees.
void AddWalls(Space& space);
/// The foot of a thing that stands on a floor: one walks round it.
void AddFoot(engine::Object& thing, engine::Vec2 size);

}  // namespace hub
