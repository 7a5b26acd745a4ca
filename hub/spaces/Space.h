#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Signal.h"
#include "engine/math/Geometry.h"
#include "shell/screens/Spaces.h"

namespace hub {

class Door;
class DynamicLayerSorter;
class ISpacesClickable;
class PlayerMovement;
class SpaceSoundObject;
class UnlockableExtra;

/// A room of the world: a floor on which the child's figure walks, with doors and things that answer. It is built once,
/// and shown whenever the child comes by.
class Space : public engine::Component {
public:
    using Child = std::shared_ptr<backend::ChildProfile>;

    std::string Code;
    float CameraSize = 5.4f;            // units from the middle to the upper edge of what is seen
    engine::Ref<engine::Object> panel;  // on the screen while the child is here; may be none

    // Where the player comes in: each time, or only the first time; then where it left.
    engine::Vec2 playerAnchor;
    bool facesLeft = false;
    bool restartPlayerPosition = false, restartPlayerFacing = false;

    engine::Rect Borders;        // of what the camera shows
    engine::Rect floor;          // where one can walk; its upper edge is far from the eye
    bool LimitTopBorder = true;  // off: the camera may rise above the borders
    bool PlayerInStraightLine = false;
    int NumberOfPlayerOrderingLayers = 16;     // bands of the floor, each drawn over the one behind it
    std::optional<int> staticSorterLayer;      // set: nobody is sorted by where it stands
    engine::Ref<engine::Object> floorObjects;  // scenery that stands on the floor

    bool IHaveTopBar = false;  // of its own; the common one is hidden
    bool PortalsAvailable = false;

    engine::Signal<Door&, const shell::DoorInfo&> OnSpaceDoorOpenClick;
    engine::Signal<> OnSpaceReturnClick, OnFeedbackOpen;

    /// Binds it to the player, who comes in or is back.
    virtual void SetPlayer(PlayerMovement& player);
    /// The child has come through a door, or another child plays.
    virtual void SetChildProfile(const Child& child) { child_ = child; }
    /// Off while something lies over it.
    void SetAsInteractive(bool active, bool soundOn);
    /// The next one who comes in starts at the anchor.
    void SpaceReset() { lastPlace_.reset(); }

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFixedStep() override;

    virtual shell::DoorInfo InfoFor(const Door&) { return {}; }
    const std::vector<Door*>& Doors() const { return doors_; }
    const Child& GetChild() const { return child_; }

private:
    struct Place {
        engine::Vec2 position;
        bool facesLeft;
    };
    void SetInitialPlayerPosition();
    void SortScenery() const;

    Child child_;
    engine::Ref<PlayerMovement> player_;
    std::optional<Place> lastPlace_;  // where the player stood when it left
    std::vector<Door*> doors_;
    std::vector<ISpacesClickable*> spacesClickables_;
    std::vector<SpaceSoundObject*> spaceSounds_;
    std::vector<UnlockableExtra*> extras_;
    std::vector<engine::Ref<DynamicLayerSorter>> sorters_;
};

}  // namespace hub
