#include "hub/portals/PortalController.h"

#include <algorithm>
#include <numeric>

#include "engine/core/World.h"
#include "hub/portals/PortalDestination.h"
#include "hub/portals/PortalLook.h"
#include "hub/portals/PortalObject.h"
#include "hub/portals/RotaryScroller.h"
#include "ui/SoundEffects.h"

namespace hub {
using namespace engine;

void PortalController::SetPortalForSpace(const std::vector<PortalDestination*>& destinations) {
    std::vector<Ref<Object>> items;
    for (int i = 0; i < duplicateCount; ++i)
        for (PortalDestination* destination : destinations) {
            destinationsByID_[destination->PortalID] = *destination;
            PortalObject& portal = AddPortal(*scroller, *destination);
            portal.OnPress.Add(*this, [this, place = portals_.size()] { Press(place); });
            portals_.push_back(portal);
            items.push_back(portal.GetObject());
        }
    scroller->PopulateItems(items);
    scroller->OnSnapToItem.Add(*this, [this] { GetWorld().System<ui::SoundEffects>().Play("ui/slide-tick"); });
}

void PortalController::OnUpdate() {
    std::size_t front = 0;
    for (std::size_t i = 0; i < portals_.size(); ++i) {
        portals_[i]->SetProximityToVisible(scroller->GetProximityToVisibleLimit(i));
        portals_[i]->SetProximityToFront(scroller->GetProximityToCenter(i));
        if (scroller->GetProximityToCenter(i) > scroller->GetProximityToCenter(front)) front = i;
    }
    if (frontPortal_ != portals_[front]) ShowInFront(front);
}

void PortalController::ShowInFront(std::size_t portal) {
    if (frontPortal_) frontPortal_->SetIsFront(false);
    frontPortal_ = portals_[portal];
    frontPortal_->SetIsFront(true);
    // The nearer ones are drawn over those behind.
    std::vector<std::size_t> order(portals_.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, {}, [this](std::size_t i) { return scroller->GetProximityToCenter(i); });
    for (const std::size_t i : order) portals_[i]->GetObject().MoveToFront();
}

void PortalController::Press(std::size_t portal) {
    if (scroller->GetProximityToCenter(portal) < buttonEnableFrontThreshold) return scroller->TurnTo(portal);
    OnEnterPortal.Raise(*destinationsByID_.At(portals_[portal]->PortalID));
}

}  // namespace hub
