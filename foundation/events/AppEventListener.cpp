#include "foundation/events/AppEventListener.h"

namespace foundation {

void AppEventListener::OnCreate() {
    for (auto& [key, handler] : EventListenersByID()) AppEventSystem::Register(key, *this, std::move(handler));
}

}  // namespace foundation
