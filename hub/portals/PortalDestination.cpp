#include "hub/portals/PortalDestination.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "foundation/log/Logger.h"
#include "hub/world/Door.h"

namespace hub {

Door& PortalDestination::PortalDoor() const { return *GetObject().GetInParents<Door>(); }

std::vector<PortalDestination*> PortalHouser::Destinations() const {
    std::vector<PortalDestination*> destinations;
    for (PortalDestination* each : GetObject().GetAllInChildren<PortalDestination>()) {
        const auto same = std::ranges::find(destinations, each->PortalID, &PortalDestination::PortalID);
        if (same == destinations.end())
            destinations.push_back(each);
        else
            foundation::Logger::LogError(this, "Two portal destinations share the same ID!\n" + each->PortalID +
                                                   " - shared between " + (*same)->GetObject().Name() + " and " +
                                                   each->GetObject().Name());
    }
    return destinations;
}

}  // namespace hub
