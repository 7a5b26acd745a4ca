#include "games/english/flow/MinigameLogic.h"

#include "ui/Burst.h"

namespace english {

void MinigameLogic::Celebrate(const engine::Object& thing) const {
    ui::Burst(GetObject(), {.count = 26, .room = 180})
        .GetTransform()
        .SetWorldPosition(thing.GetTransform().WorldPosition());
}

}  // namespace english
