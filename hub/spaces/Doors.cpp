#include "hub/spaces/Doors.h"

#include "engine/core/World.h"
#include "hub/spaces/SpacesManager.h"
#include "shell/main/HubDoors.h"

namespace hub {

void HallwayDoor::Enter(SpacesManager& spaces, const shell::DoorInfo&) {
    ReturnDoor ? spaces.ReturnFromSpace() : spaces.LoadSpace(Code);
}

void SubjectDoor::Enter(SpacesManager& spaces, const shell::DoorInfo&) { spaces.OnSubjectDoorSelected.Raise(Code); }

void RobotsDoor::Enter(SpacesManager& spaces, const shell::DoorInfo&) { spaces.OnRobotsDoorSelected.Raise(); }

bool HasPage(engine::World& world, const std::string& code) {
    const auto* doors = world.Find<shell::HubDoors>();
    return doors && doors->CanOpenPage(code, {});
}

void WebWithExplanationDoor::OnCreate() {
    if (!HasPage(GetWorld(), Code)) GetObject().SetActive(false);
}

void WebWithExplanationDoor::Enter(SpacesManager& spaces, const shell::DoorInfo& info) {
    spaces.OnWebDoorSelected.Raise(Code, ShowExplanation, info);
}

void PlaygroundDailyDoor::Enter(SpacesManager& spaces, const shell::DoorInfo& info) {
    spaces.OnDailyDoorSelected.Raise(Code, ShowExplanation, info);
}

}  // namespace hub
