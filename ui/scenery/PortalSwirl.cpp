#include "ui/scenery/PortalSwirl.h"

#include <cmath>

#include "engine/core/World.h"
#include "engine/show/BentPicture.h"

namespace ui {
using namespace engine;

void PortalSwirl::OnUpdate() {
    const auto turned = float(std::fmod(GetWorld().clock.now * speed, 360.));
    GetObject().Get<BentPicture>()->SetBend([turned, twist = twist](Vec2 point) {
        constexpr Vec2 middle{0.5f, 0.5f};
        const Vec2 arm = point - middle;
        const float fromRim = std::max(0.f, 1 - 2 * arm.Length());
        return Affine::Placed(middle, turned + twist * fromRim, {1, 1}) * arm;
    });
}

}  // namespace ui
