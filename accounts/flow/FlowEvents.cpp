#include "accounts/flow/FlowEvents.h"

#include "foundation/log/Logger.h"

namespace accounts {

std::string NameOf(EventKey key) {
    switch (key) {
#define EVENT(name, value) \
    case EventKey::name:   \
        return #name;
        QUILLMONT_FLOW_EVENTS(EVENT)
#undef EVENT
    }
    return std::to_string(int(key));
}

void FlowEvents::Unregister(EventKey key, engine::HandlerId handler) {
    if (events_.contains(key)) events_[key].Remove(handler);
}

void FlowEvents::RemoveAll(EventKey key) {
    if (events_.contains(key)) events_[key].RemoveAll();
}

void FlowEvents::Invoke(EventKey key, const foundation::EventData& payload) {
    const auto found = events_.find(key);
    if (found == events_.end()) return;
    const std::string name = NameOf(key);
    foundation::Logger::Log(name, "FlowEvents - Invoking: " + name);
    found->second.Raise(payload);
}

}  // namespace accounts
