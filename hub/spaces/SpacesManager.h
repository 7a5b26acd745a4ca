#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "hub/spaces/SpaceStack.h"
#include "shell/screens/Spaces.h"

namespace shell {
class VoiceHost;
}

namespace hub {

class CameraFollow;
class Door;
class Joystick3D;
class PlayerMovement;
class Space;
class SpacesPopupManager;
class TopBarManager;

/// Runs the world between the lessons: the rooms that a child walks through, and its figure, the camera and the bar
/// that go with it from room to room. What lies over all this for a while belongs to SpacesPopupManager.
class SpacesManager final : public engine::Component, public shell::Spaces {
public:
    static constexpr char kTypeName[] = "hub::SpacesManager";
    using Child = std::shared_ptr<backend::ChildProfile>;

    struct SpacePrefab {
        engine::Template SpacePGO;  // has a Space
        std::string Name;
    };
    std::vector<SpacePrefab> spacesPrefabsList;

    engine::Ref<engine::Object> world, page;  // the rooms with the player, and what lies before them on the screen
    engine::Ref<PlayerMovement> player;
    engine::Ref<CameraFollow> cameraFollow;
    engine::Ref<Joystick3D> joystick3D;
    engine::Ref<TopBarManager> topBarManager;
    engine::Ref<SpacesPopupManager> popups;

    void Init() override;
    void ShowSpaces(const Child& child, bool updateState) override;
    void HideSpaces() override;
    void ResetSpaces() override;

    // For doors and other ways.

    /// Into the room of this code. Who is there already stays; who has come through it goes back. An unknown room
    /// leaves the child where it is.
    void LoadSpace(const std::string& code);
    void ReturnFromSpace();

    /// Something lies over the world: nothing in it answers, and the player waits.
    void SetCovered(bool covered);

    const Child& GetChild() const { return childProfile_; }
    Space* CurrentSpace() const { return currentSpace_.Get(); }
    bool IsShown() const { return world->ActiveSelf(); }

private:
    void OnCreate() override;
    Space* FindSpace(const std::string& code);
    void Leave(Space& space);
    void Arrive(Space& space);
    void StopHostPlayback() const;

    SpaceStack spaceStack_;
    engine::OrderedMap<std::string, engine::Ref<Space>> availableSpaces_;
    engine::Ref<Space> currentSpace_;
    Child childProfile_;
    bool isInit_ = false;
};

}  // namespace hub
