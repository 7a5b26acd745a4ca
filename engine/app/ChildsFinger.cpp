#include "engine/app/ChildsFinger.h"

#include "engine/app/ScreenReader.h"
#include "engine/core/World.h"
#include "engine/show/Stage.h"

namespace engine {

ChildsFinger::Tap ChildsFinger::On(const std::string& name) {
    constexpr float kBeside = 1 / 3.f;  // of a thing's width and height, from its middle
    const float x = random_.Between(-kBeside, kBeside), y = random_.Between(-kBeside, kBeside);
    return At(ScreenReader(world_).Pressable(name, {x, y}));
}

ChildsFinger::Tap ChildsFinger::At(Vec2 point) {
    constexpr float kSlip = 0.012f;  // of the screen's longer side: 2 mm on a phone
    const Vec2 screen = world_.System<Stage>().Screen();
    const float way = kSlip * std::max(screen.x, screen.y);
    return {point, point + Affine::Placed({}, random_.Between(0, 360), {1, 1}) * Vec2{way, 0}};
}

}  // namespace engine
