#include "hub/playground/DailyEvent.h"

#include "backend/progress/PlayerDataController.h"
#include "engine/core/World.h"

namespace hub {

void DailyEvent::OnEnable() {
    const auto& daily = GetWorld().System<backend::PlayerDataController>().daily.CurrentDaily();
    if (daily && daily->IsComplete == (type == EventType::Completed)) UpdateState();
}

}  // namespace hub
