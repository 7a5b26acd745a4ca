#include "hub/spaces/Doors.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/data/Text.h"
#include "foundation/settings/GlobalSettings.h"
#include "hub/spaces/SpacesManager.h"

namespace hub {

void HallwayDoor::Enter(SpacesManager& spaces, const shell::DoorInfo&) {
    ReturnDoor ? spaces.ReturnFromSpace() : spaces.LoadSpace(Code);
}

void SubjectDoor::Enter(SpacesManager& spaces, const shell::DoorInfo&) { spaces.OnSubjectDoorSelected.Raise(Code); }

void RobotsDoor::Enter(SpacesManager& spaces, const shell::DoorInfo&) { spaces.OnRobotsDoorSelected.Raise(); }

void WebWithExplanationDoor::OnCreate() {
    const auto address = foundation::GlobalSettings::Current().TryGetGameURL(engine::LowerCase(Code));
    if (!address || address->empty()) GetObject().SetActive(false);
}

void WebWithExplanationDoor::Enter(SpacesManager& spaces, const shell::DoorInfo& info) {
    spaces.OnWebDoorSelected.Raise(Code, ShowExplanation, info);
}

void PlaygroundDailyDoor::Enter(SpacesManager& spaces, const shell::DoorInfo& info) {
    spaces.OnDailyDoorSelected.Raise(Code, ShowExplanation, info);
}

}  // namespace hub
