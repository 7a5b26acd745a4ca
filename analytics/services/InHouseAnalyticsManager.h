#pragma once

#include "backend/requests/OpenCalls.h"
#include "engine/data/Json.h"
#include "foundation/events/AppEventListener.h"

namespace analytics {

/// Tells the app's own backend how families come into the app. What doesn't get through is lost.
class InHouseAnalyticsManager final : public foundation::AppEventListener {
public:
    static constexpr char kTypeName[] = "analytics::InHouseAnalyticsManager";

private:
    std::map<int, Handler> EventListenersByID() override;

    void SendEvent(const std::string& name, engine::Json properties);

    engine::Json distinctID_;  // null before the first announcement
    backend::OpenCalls calls_;
};

}  // namespace analytics
