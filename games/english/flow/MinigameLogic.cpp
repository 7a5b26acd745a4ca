#include "games/english/flow/MinigameLogic.h"

#include "engine/motion/Particles.h"

namespace english {

void MinigameLogic::Celebrate(const engine::Object& thing) const {
    stars->GetTransform().SetWorldPosition(thing.GetTransform().WorldPosition());
    stars->GetObject().MoveToFront();
    stars->Play();
}

}  // namespace english
