#include "analytics/Analytics.h"

#include "analytics/events/AnalyticsRouter.h"
#include "analytics/services/AppAnalyticsManager.h"
#include "analytics/services/AttributionManager.h"
#include "analytics/services/EventFile.h"
#include "analytics/services/InHouseAnalyticsManager.h"
#include "analytics/services/ProductAnalyticsManager.h"
#include "engine/core/World.h"

namespace analytics {

void AddAnalytics(engine::World& world, const std::optional<std::filesystem::path>& eventFile) {
    engine::BuildScope building(world);
    engine::Object& object = world.Persistent().Add("Analytics");
    if (eventFile) {
        const auto lines = EventFile::Open(*eventFile);
        object.Add<ProductAnalyticsManager>().client = std::make_unique<EventFile>(lines, "product");
        object.Add<AppAnalyticsManager>().client = std::make_unique<EventFile>(lines, "app");
        object.Add<AttributionManager>().client = std::make_unique<EventFile>(lines, "attribution");
    }
    object.Add<InHouseAnalyticsManager>();
    object.Add<AnalyticsRouter>();  // last: the others are ready when it begins
}

}  // namespace analytics
