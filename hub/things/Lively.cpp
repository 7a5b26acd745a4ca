#include "hub/things/Lively.h"

#include "engine/core/World.h"
#include "hub/world/Door.h"

namespace hub {

void Lively::OnUpdate() {
    constexpr double kPause = 0.7;
    if (!movement_.Over()) return;
    if ((rested_ += GetWorld().clock.delta) < kPause || !door->IsNear()) return;
    rested_ = 0;
    movement_ = gesture(GetObject());
}

}  // namespace hub
