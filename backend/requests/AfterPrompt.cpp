#include "backend/requests/AfterPrompt.h"

#include "engine/core/Component.h"
#include "foundation/errors/ErrorManager.h"
#include "foundation/helpers/Extensions.h"

namespace backend {

void AfterPrompt(engine::Component& owner, foundation::ErrorType type, const std::function<void()>& act) {
    const auto actIn =
        engine::WhileAlive(owner, [=, &owner](double seconds) { foundation::Extensions::Delay(owner, seconds, act); });
    const bool isPersonAsked = foundation::ErrorManager::CallError(type, [=] { actIn(0.25); });
    if (!isPersonAsked) actIn(2);
}

}  // namespace backend
