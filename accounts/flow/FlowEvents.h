#pragma once

#include <map>
#include <utility>

#include "accounts/flow/EventKey.h"
#include "engine/core/Signal.h"
#include "foundation/events/EventData.h"

namespace accounts {

/// The flow's own events, apart from those of the whole app:
///
///     FlowEvents::Register(EventKey::LoginError, *this, &LoginFlow::OnLoginError);
///     FlowEvents::Invoke(EventKey::LoginRequest);
///
/// Pages that are not shown hear them, too: a listener asks its page whether it IsActive. An event before the first
/// Register of its key is lost.
class FlowEvents final {
public:
    /// Takes what Signal::Add takes. A handler with an owner goes when the owner does.
    template <class... Handler>
    static engine::HandlerId Register(EventKey key, Handler&&... handler) {
        return events_[key].Add(std::forward<Handler>(handler)...);
    }
    static void Unregister(EventKey key, engine::HandlerId handler);
    static void RemoveAll(EventKey key);

    /// The handlers have run when it returns.
    static void Invoke(EventKey key, const foundation::EventData& payload = {});

    /// As when the app starts: nobody listens.
    static void Reset() { events_.clear(); }

private:
    static inline std::map<EventKey, engine::Signal<const foundation::EventData&>> events_;
};

}  // namespace accounts
