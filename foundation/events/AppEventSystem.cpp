#include "foundation/events/AppEventSystem.h"

#include "foundation/log/Logger.h"

namespace foundation {

void AppEventSystem::Unregister(int key, engine::HandlerId handler) {
    if (events_.contains(key)) events_[key].handlers.Remove(handler);
}

void AppEventSystem::Unregister(int key, const engine::Living& owner) {
    if (events_.contains(key)) events_[key].handlers.RemoveOf(owner);
}

void AppEventSystem::RemoveAll(int key) {
    if (events_.contains(key)) events_[key].handlers.RemoveAll();
}

void AppEventSystem::Invoke(int key, const EventData& payload) {
    const auto found = events_.find(key);
    if (found == events_.end()) return;
    Event& event = found->second;
    const std::string name = EventID::ConvertToString(key);
    if (!event.payloadType) event.payloadType = payload.ObjectType();
    if (*event.payloadType != payload.ObjectType())
        return Logger::LogError(&payload, "EVENT INVOKING FAILED - KEY: " + name +
                                              "\nEVENT DATA TYPE NOT MATCHING! STORED TYPE: " + payload.ObjectType() +
                                              " | EXPECTED TYPE: " + *event.payloadType);
    Logger::Log(&payload, "EVENT INVOKING - KEY: " + name);
    event.handlers.Raise(payload);
}

}  // namespace foundation
