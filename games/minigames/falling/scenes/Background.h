#pragma once

#include "engine/core/Object.h"

namespace minigames::FallingObjects {

class Juggler;

struct Background {
    engine::Object& parent;
    engine::Object& gamePlace;  // where the parent is during the round
    Juggler& host;
};
/// The host's balloon in the sky, and far below it a meadow with a circus. At first one sees the balloon.
Background AddBackground(engine::Scene& scene);

}  // namespace minigames::FallingObjects
