#pragma once

namespace minigames::FallingObjects {

/// Whether a picture answers the level's question.
enum class ObjType { Wrong = 0, Correct = 1 };

}  // namespace minigames::FallingObjects
