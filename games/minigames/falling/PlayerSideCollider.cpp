#include "games/minigames/falling/PlayerSideCollider.h"

#include "engine/core/Object.h"
#include "games/minigames/falling/FallingObject.h"
#include "games/minigames/falling/GameManager.h"

namespace minigames::FallingObjects {

void PlayerSideCollider::OnContactBegin(engine::Collider&, engine::Collider& other) {
    if (auto* picture = other.GetObject().Get<FallingObject>()) game->Catch(*picture);
}

}  // namespace minigames::FallingObjects
