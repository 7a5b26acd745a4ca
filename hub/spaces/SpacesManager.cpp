#include "hub/spaces/SpacesManager.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/show/Graphic.h"
#include "foundation/log/Logger.h"
#include "hub/doors/Door.h"
#include "hub/player/CameraFollow.h"
#include "hub/player/Joystick3D.h"
#include "hub/player/PlayerMovement.h"
#include "hub/portals/PortalScreen.h"
#include "hub/spaces/Space.h"
#include "hub/spaces/SpacesPopupManager.h"
#include "hub/topbar/TopBarManager.h"
#include "shell/screens/MainScreens.h"
#include "shell/screens/VoiceHost.h"

namespace hub {
using namespace engine;

void SpacesManager::OnCreate() {
    topBarManager->OnProfileInfoClick.Add(*this, [this] { OnProfileClick.Raise(); });
    topBarManager->OnNotificationClick.Add(*this, [this] { LoadSpace("PlaygroundSpace"); });
}

// Coming and going.

void SpacesManager::ShowSpaces(const Child& child) {
    if (child) {
        childProfile_ = child;
        player->SetProfile(*child);
        topBarManager->Init(*child);
        popups->portalScreen->Setup(*child);
    }
    SetShown(true);
    if (currentSpace_)
        Enter(*currentSpace_);
    else
        LoadSpace(spacesPrefabsList.front().Name);
    if (auto* host = GetWorld().Find<shell::VoiceHost>()) {
        host->Meet(childProfile_, *player);
        host->SetProActiveState(true);
    }
    popups->CheckForFeedbackShow();
}

void SpacesManager::HideSpaces() {
    if (!world->ActiveSelf()) return;
    StopHostPlayback();
    popups->CloseAll();
    SetShown(false);
}

void SpacesManager::SetShown(bool shown) {
    world->SetActive(shown);
    page->SetActive(shown);
    if (auto* screens = GetWorld().Find<shell::MainScreens>()) screens->mainContent->SetActive(!shown);
}

void SpacesManager::ResetSpaces() {
    HideSpaces();
    for (const auto& [code, space] : availableSpaces_) space->SpaceReset();
    if (currentSpace_) currentSpace_->GetObject().SetActive(false);
    currentSpace_ = nullptr;
    spaceStack_.Clear();
}

// From room to room.

void SpacesManager::LoadSpace(const std::string& code) {
    if (!FindSpace(code)) return foundation::Logger::LogError(this, "There is no room \"" + code + "\".");
    spaceStack_.Enter(code);
    MoveTo(spaceStack_.Current());
}

void SpacesManager::ReturnFromSpace() {
    spaceStack_.Return();
    MoveTo(spaceStack_.Current());
}

void SpacesManager::MoveTo(const std::string& code) {
    Space& space = *FindSpace(code);
    if (currentSpace_ == &space) return;
    StopHostPlayback();
    if (currentSpace_) {
        currentSpace_->GetObject().SetActive(false);
        curtain->SetAlpha(1);
        Fade(*curtain, 0, 0.5);
    }
    currentSpace_ = space;
    Enter(space);
}

/// Builds it when the child comes for the first time.
Space* SpacesManager::FindSpace(const std::string& code) {
    if (const auto* known = availableSpaces_.TryGetValue(code)) return known->Get();
    const auto prefab = std::ranges::find(spacesPrefabsList, code, &SpacePrefab::Name);
    if (prefab == spacesPrefabsList.end()) return nullptr;
    Space& space = *Copy(prefab->SpacePGO, *world).Get<Space>();
    space.GetObject().SetActive(false);
    space.Code = code;
    space.OnSpaceDoorOpenClick.Add(*this, [this](Door& door, const shell::DoorInfo& info) {
        StopHostPlayback();
        door.Enter(*this, info);
    });
    space.OnSpaceReturnClick.Add(*this, &SpacesManager::ReturnFromSpace);
    space.OnFeedbackOpen.Add(*this, [this] { popups->OpenFeedback(); });
    availableSpaces_[code] = space;
    return &space;
}

void SpacesManager::Enter(Space& space) {
    space.GetObject().SetActive(true);
    space.SetChildProfile(childProfile_);
    space.SetPlayer(*player);
    cameraFollow->SetCameraLimitations(space);
    cameraFollow->FocusToPlayer();
    topBarManager->SetPortalButton(popups->HandlePortalScreen(space));
    SetCovered(false);
}

void SpacesManager::SetCovered(bool covered) {
    currentSpace_->SetAsInteractive(!covered, true);
    joystick3D->GetObject().SetActive(!covered);
    player->StopPlayer();
    if (covered || currentSpace_->IHaveTopBar)
        topBarManager->Hide();
    else
        topBarManager->Show();
}

void SpacesManager::StopHostPlayback() const {
    if (auto* host = GetWorld().Find<shell::VoiceHost>()) host->StopTheHost();
}

}  // namespace hub
