#pragma once

namespace engine {
class Object;
}

namespace hub {

/// The playground with its puzzles. `page` takes what belongs to it on the screen.
engine::Object& BuildPlayground(engine::Object& parent, engine::Object& page);

}  // namespace hub
