#include "hub/stations/StationObjectEvent.h"

namespace hub {

void StationObjectEvent::OnContactBegin(engine::Collider&, engine::Collider&) {
    hasArrived_ = true;
    if (eventType == EventType::Arrive) OnOccurred.Raise();
}

void StationObjectEvent::OnClick(const engine::Touch&) {
    if (eventType == EventType::Tap || (eventType == EventType::ArriveAndTap && hasArrived_)) OnOccurred.Raise();
}

}  // namespace hub
