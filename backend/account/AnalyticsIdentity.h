#pragma once

#include <string>

namespace engine {
class World;
}

namespace backend {

/// Who uses the app, as the makers' statistics know it: world.System<AnalyticsIdentity>(). A new account takes it over.
struct AnalyticsIdentity final {
    explicit AnalyticsIdentity(engine::World&) {}

    std::string DistinctID;  // empty while nobody keeps statistics
};

}  // namespace backend
