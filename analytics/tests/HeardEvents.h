#pragma once

#include <string>
#include <vector>

#include "analytics/events/EventJson.h"
#include "foundation/events/AppEventSystem.h"

namespace analytics {

/// Hears all events for analytics, from now on: "ChildAdded {"New child number":2}".
class HeardEvents final {
public:
    HeardEvents() {
        foundation::AppEventSystem::Reset();
        for (int event = 400; event < 490; ++event)
            foundation::AppEventSystem::Register(event, [this, event](const foundation::EventData& data) {
                const std::string name = foundation::EventID::ConvertToString(event);
                const engine::Json payload = ToJson(data);
                lines_.push_back(name.substr(name.find('.') + 1) +
                                 (payload.is_null() ? "" : " " + engine::WriteJson(payload)));
            });
    }
    ~HeardEvents() { foundation::AppEventSystem::Reset(); }

    /// What was heard since the last call.
    std::vector<std::string> Take() { return std::exchange(lines_, {}); }

private:
    std::vector<std::string> lines_;
};

}  // namespace analytics
