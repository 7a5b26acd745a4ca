#pragma once

#include "hub/world/Door.h"

namespace hub {

/// Into another room, or back to the one before.
class HallwayDoor final : public Door {
public:
    bool ReturnDoor = false;

    void Enter(SpacesManager& spaces, const shell::DoorInfo& info) override;
};

/// To the lessons of a subject; with the code "Adventures", to those.
class SubjectDoor final : public Door {
public:
    void Enter(SpacesManager& spaces, const shell::DoorInfo& info) override;
};

class RobotsDoor final : public Door {
public:
    void Enter(SpacesManager& spaces, const shell::DoorInfo& info) override;
};

/// Whether a door with this code leads to a page of the web that can be shown.
bool HasPage(engine::World& world, const std::string& code);

/// To a page of the web. A door without isn't there.
class WebWithExplanationDoor final : public Door {
public:
    bool ShowExplanation = false;

    void Enter(SpacesManager& spaces, const shell::DoorInfo& info) override;

private:
    void OnCreate() override;
};

/// To a puzzle of the day.
class PlaygroundDailyDoor final : public Door {
public:
    bool ShowExplanation = false;

    void Enter(SpacesManager& spaces, const shell::DoorInfo& info) override;
};

}  // namespace hub
