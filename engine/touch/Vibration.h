#pragma once

#include "engine/core/Signal.h"

namespace engine {

class World;

/// Lets the device that a child holds tremble, where it has a motor for that: world.System<Vibration>().Play(0.3).
class Vibration final {
public:
    explicit Vibration(World&) {}

    void Play(double seconds) const { onPlay.Raise(seconds); }

    Signal<double> onPlay;  // for the device
};

}  // namespace engine
