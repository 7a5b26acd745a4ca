#pragma once

#include "engine/math/Geometry.h"

namespace engine {
class Object;
}

namespace voicehost {

/// The host's television with all that belongs to it. It stands at this point of a room, measured in units of a hundred
/// pixels. While he talks, the group "hall" of the sound board is silent.
engine::Object& AddHost(engine::Object& room, engine::Vec2 place);

}  // namespace voicehost
