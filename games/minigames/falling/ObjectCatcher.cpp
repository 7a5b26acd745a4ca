#include "games/minigames/falling/ObjectCatcher.h"

#include "engine/core/Object.h"
#include "games/minigames/falling/FallingObject.h"
#include "games/minigames/falling/Spawner.h"

namespace minigames::FallingObjects {

void ObjectCatcher::OnContactBegin(engine::Collider&, engine::Collider& other) {
    if (auto* picture = other.GetObject().Get<FallingObject>()) spawner->Return(*picture);
}

}  // namespace minigames::FallingObjects
