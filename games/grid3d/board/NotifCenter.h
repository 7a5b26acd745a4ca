#pragma once

#include "engine/core/Signal.h"

namespace grid3d {

/// Where the parts of one board tell each other what happens, without knowing who listens.
struct NotifCenter {
    // Something steps on a button, or leaves it. Buttons have the numbers 1 to 3, like their gates.
    engine::Signal<int> GateBtPressAttempt;
    engine::Signal<int> GateBtClearAttempt;
    // Light reaches a receiver of this number, or no longer.
    engine::Signal<int> GateReceiverOnAttempt;
    engine::Signal<int> GateReceiverOffAttempt;
};

}  // namespace grid3d
