#pragma once

#include "analytics/services/ServiceAdapter.h"

namespace analytics {

/// The service that counts how families come into the app.
class AppAnalyticsManager final : public ServiceAdapter {
public:
    static constexpr char kTypeName[] = "analytics::AppAnalyticsManager";

private:
    std::map<int, Handler> EventListenersByID() override;
    void OnStart() override { client->Call("start", ""); }

    void LogEvent(const std::string& name, const foundation::EventData& data);
};

}  // namespace analytics
