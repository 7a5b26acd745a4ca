#pragma once

#include <string>

#include "engine/core/Random.h"
#include "engine/math/Geometry.h"

namespace engine {

class World;

/// Where a child's finger goes when it taps: anywhere on a thing rather than on its middle, and it slips a little
/// before it goes up. Each tap is different, but a run's taps are the same every time: world.System<ChildsFinger>().
class ChildsFinger final {
public:
    explicit ChildsFinger(World& world) : world_(world) {}

    /// Points are pixels from the screen's lower left corner.
    struct Tap {
        Vec2 down, up;
    };
    /// Throws std::runtime_error when no finger could press something of that name now.
    Tap On(const std::string& objectName);
    Tap At(Vec2 point);

private:
    World& world_;
    Random random_;
};

}  // namespace engine
