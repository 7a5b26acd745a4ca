#pragma once

namespace engine {
class Object;
}

namespace hub {

/// The hall with its eight doors.
engine::Object& BuildHall(engine::Object& parent);

}  // namespace hub
