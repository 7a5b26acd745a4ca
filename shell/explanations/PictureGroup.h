#pragma once

#include "backend/content/MicroGameInfo.h"
#include "engine/math/Geometry.h"

namespace engine {
class Object;
}

namespace shell {

/// One picture, or several in as many rows as leave them largest. Its middle is at `position`.
engine::Object& AddPictures(engine::Object& parent, const backend::PictureRow& pictures, engine::Vec2 position,
                            engine::Vec2 room);

}  // namespace shell
