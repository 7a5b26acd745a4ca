#pragma once

#include <string>

#include "engine/core/Signal.h"

namespace shell {

/// Tells a child what is behind a door before it leaves the app's own world.
class DoorExplanation {
public:
    virtual ~DoorExplanation() = default;

    engine::Signal<bool> OnContinueToOOA;  // go on, or stay

    /// The code of its door.
    virtual const std::string& Code() const = 0;
    virtual void Show() = 0;
};

}  // namespace shell
