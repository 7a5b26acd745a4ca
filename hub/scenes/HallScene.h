#pragma once

namespace engine {
class Object;
}

namespace hub {

/// The hall with its doors. `page` takes what belongs to it on the screen.
engine::Object& BuildHall(engine::Object& parent, engine::Object& page);

}  // namespace hub
