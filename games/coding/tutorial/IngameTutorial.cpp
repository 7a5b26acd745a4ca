#include "games/coding/tutorial/IngameTutorial.h"

#include "engine/core/World.h"
#include "foundation/log/Logger.h"

namespace Tinkerpaw {
using foundation::Logger;

IngameTutorial* IngameTutorial::TryGet(const engine::World& world, IngameTutorialID id) {
    for (IngameTutorial* tutorial : world.FindAll<IngameTutorial>(true))
        if (tutorial->isRegistered_ && tutorial->id == id) return tutorial;
    return nullptr;
}

void IngameTutorial::OnCreate() {
    const IngameTutorial* const other = TryGet(GetWorld(), id);
    isRegistered_ = !other;
    if (other)
        Logger::LogWarning(this, GetObject().Name() + " | There's already an ingame tutorial registered to " +
                                     std::to_string(int(id)) + ": " + other->GetObject().Name() + ".");
}

void TpawShowIngameTutorial::TriggerIngameTutorial() {
    if (IngameTutorial* const tutorial = IngameTutorial::TryGet(GetWorld(), ingameTutorialID))
        tutorial->Trigger();
    else
        Logger::LogError(this, "No tutorial found matching the ID: " + std::to_string(int(ingameTutorialID)));
}

}  // namespace Tinkerpaw
