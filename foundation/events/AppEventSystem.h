#pragma once

#include <map>
#include <optional>
#include <string>
#include <utility>

#include "engine/core/Signal.h"
#include "foundation/events/EventData.h"
#include "foundation/events/EventID.h"

namespace foundation {

/// Tells everyone who wants to know what has happened:
///
///     AppEventSystem::Register(EventID::User::ExpGain, *this, &TopBar::OnExpGain);
///     AppEventSystem::Invoke(EventID::User::ExpGain, 20);
///
/// The first payload that listeners hear on a key settles its type for good. An event before the first Register of its
/// key is lost.
class AppEventSystem final {
public:
    /// Takes what Signal::Add takes. A handler with an owner goes when the owner does.
    template <class... Handler>
    static engine::HandlerId Register(int key, Handler&&... handler) {
        return events_[key].handlers.Add(std::forward<Handler>(handler)...);
    }
    static void Unregister(int key, engine::HandlerId handler);
    /// All handlers that this owner has on the key.
    static void Unregister(int key, const engine::Living& owner);
    static void RemoveAll(int key);

    /// The handlers have run when it returns.
    static void Invoke(int key, const EventData& payload = {});

    /// As when the app starts: nobody listens, and no type is settled.
    static void Reset() { events_.clear(); }

private:
    struct Event {
        engine::Signal<const EventData&> handlers;
        std::optional<std::string> payloadType;
    };
    static inline std::map<int, Event> events_;
};

}  // namespace foundation
