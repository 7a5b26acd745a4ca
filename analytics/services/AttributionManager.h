#pragma once

#include "analytics/services/ServiceAdapter.h"

namespace analytics {

/// The service that finds out which advertisement has brought a family.
class AttributionManager final : public ServiceAdapter {
public:
    static constexpr char kTypeName[] = "analytics::AttributionManager";

private:
    std::map<int, Handler> EventListenersByID() override;
    void OnStart() override { client->Call("start", ""); }

    void SendEvent(const std::string& name, const engine::Json& attributes = {});
    /// One "yes" isn't enough when the parents have said "no" to the other question.
    void SetDataCollectionConsent();

    bool isTrackingRefused_ = false;
};

}  // namespace analytics
