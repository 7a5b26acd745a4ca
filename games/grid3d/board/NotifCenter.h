#pragma once

#include "engine/core/Signal.h"
#include "games/grid3d/board/Mailbox.h"

namespace grid3d {

enum class GlimmerSound {
    Fall,
    LaserHit,
    Start,
    Death,
    Win,
    GateOpen,
    GateClose,
    Refused,
    Warmer,
    Colder,
    HalfMelted,
    Water,
    Magnet1,
    Magnet2,
    Magnet3,
};

/// Where the parts of one board tell each other what happens, without knowing who listens.
struct NotifCenter {
    // Something steps on a button, or leaves it. Buttons have the numbers 1 to 3, like their gates.
    engine::Signal<int> GateBtPressAttempt;
    engine::Signal<int> GateBtClearAttempt;
    // A receiver is lit, or isn't any more.
    engine::Signal<int> GateReceiverOnAttempt;
    engine::Signal<int> GateReceiverOffAttempt;
    engine::Signal<GlimmerSound> OnSound;
    Mailbox mailbox;
};

}  // namespace grid3d
