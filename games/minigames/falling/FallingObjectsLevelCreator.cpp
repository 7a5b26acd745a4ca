#include "games/minigames/falling/FallingObjectsLevelCreator.h"

#include "engine/core/World.h"
#include "games/minigames/falling/GameManager.h"

namespace minigames::FallingObjects {

void FallingObjectsLevelCreator::OnStart() {
    if (const auto found = FallingObjectLevelData::Load(GetWorld(), level)) game->defaultData = *found;
    game->GetObject().SetActive(true);
}

}  // namespace minigames::FallingObjects
