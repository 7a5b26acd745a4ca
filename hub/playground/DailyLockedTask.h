#pragma once

#include <string>

#include "engine/core/Component.h"
#include "hub/playground/DoorDays.h"

namespace hub {

class Door;

/// The sign of a puzzle's door: today's, open, done, or asleep until tomorrow.
class DailyLockedTask final : public engine::Component {
public:
    std::string GameType;
    engine::Ref<Door> door;
    engine::Ref<engine::Object> todaySign, doneSign, openSign, asleepSign;
    engine::Ref<engine::Object> character;  // waits beside today's puzzle

    void SetState(DoorState state);
    DoorState CurrentState() const { return currentState_; }

private:
    DoorState currentState_ = DoorState::Locked;
};

}  // namespace hub
