#include "hub/playground/DailyLockedTask.h"

#include "engine/core/Object.h"
#include "hub/world/Door.h"

namespace hub {

void DailyLockedTask::SetState(DoorState state) {
    using enum DoorState;
    currentState_ = state;
    todaySign->SetActive(state == DailyActive);
    doneSign->SetActive(state == DailyCompleted);
    openSign->SetActive(state == Active);
    asleepSign->SetActive(state == Complete || state == Locked);
    if (character) character->SetActive(state == DailyActive);
    door->LockTheDoor = state != DailyActive && state != Active;
}

}  // namespace hub
