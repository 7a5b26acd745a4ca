#pragma once

#include <string>

#include "backend/progress/Conditions.h"
#include "engine/core/Signal.h"

namespace backend {

/// What a child must have done before a lesson opens.
struct Requirement {
    std::string ID;
    backend::Conditions Conditions;
    /// Once it is met, each further change of its stats raises it again.
    engine::Signal<const Requirement&> OnRequirementMet;
};

}  // namespace backend
