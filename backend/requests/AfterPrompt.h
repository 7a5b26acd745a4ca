#pragma once

#include <functional>

#include "foundation/errors/ErrorType.h"

namespace engine {
class Component;
}

namespace backend {

/// Shows the prompt of an error and acts a moment after the person has closed it; where there is no prompt, in two
/// seconds. Never once the owner is gone.
void AfterPrompt(engine::Component& owner, foundation::ErrorType type, const std::function<void()>& act);

}  // namespace backend
