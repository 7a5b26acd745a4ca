#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/touch/Handlers.h"
#include "hub/spaces/ISpacesClickable.h"
#include "shell/screens/Spaces.h"

namespace engine {
class Graphic;
}

namespace hub {

class SpacesManager;

/// A door of a room. It opens when it is tapped by a child whose figure stands near enough, unless it is locked.
class Door : public engine::Component,
             public engine::PressHandler,
             public engine::HoverHandler,
             public ISpacesClickable {
public:
    std::string Code;                            // where it leads: a room, a subject, a scene, a page
    engine::Ref<engine::Object> Player;          // whose distance counts; none: it stays as it is
    engine::Ref<engine::Graphic> blockingImage;  // mist that lies in it, the thicker the farther away the player is
    bool enableFromDistance = false;             // only for a player who is near
    bool showBlockImage = false;                 // mist without that
    float blockImageFadeThreshold = 0.075f;      // opacity for each unit of the way
    float distanceToEnable = 5;                  // units to the side
    bool LockTheDoor = false;
    bool isPlaygroundDoor = false;  // opens as soon as it is pressed

    engine::Signal<Door&> OnDoorOpenClick;
    /// It was tapped, and stays closed.
    engine::Signal<> OnKnock;

    /// Does what a tap on an open door means.
    virtual void Enter(SpacesManager& spaces, const shell::DoorInfo& info) = 0;
    /// However far away the player is.
    void ForceDoorClick() { OnDoorOpenClick.Raise(*this); }
    void SetState(bool active) override { isActive_ = active; }
    bool IsEnabled() const { return isEnable_; }
    /// The player stands before it.
    bool IsNear() const;

private:
    void OnPress(const engine::Touch&) override;
    void OnRelease(const engine::Touch&) override;
    void OnExit(const engine::Touch&) override { isPressing_ = false; }
    void OnFixedStep() override;
    float Distance() const;
    void PlayerDistance(bool blockOnDistance);
    void TryDoorClick();

    bool isEnable_ = true, isActive_ = true, isPressing_ = false;
};

}  // namespace hub
