#include "hub/spaces/SpacesPopupManager.h"

#include "accounts/feedback/KidFeedbackManager.h"
#include "backend/progress/PlayerDataController.h"
#include "backend/progress/StatIDs.h"
#include "engine/core/World.h"
#include "foundation/events/AppEventSystem.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/log/Logger.h"
#include "foundation/screens/ScreenSwapper.h"
#include "foundation/settings/GlobalSettings.h"
#include "hub/portals/PortalDestination.h"
#include "hub/portals/PortalScreen.h"
#include "hub/spaces/SpacesManager.h"
#include "hub/topbar/TopBarManager.h"
#include "hub/world/CameraFollow.h"
#include "hub/world/Door.h"
#include "hub/world/PlayerMovement.h"
#include "hub/world/Space.h"
#include "ui/Popup.h"
#include "ui/SoundEffects.h"

namespace hub {
using namespace engine;
using foundation::AppEventSystem, foundation::EventID, foundation::Logger, foundation::ScreenSwapper;

void SpacesPopupManager::OnCreate() {
    AppEventSystem::Register(EventID::LobbyFlow::MicPermissionMissing, *this,
                             [this](const auto&) { OpenMicPermissionPopup(); });
    hostMicPermissionPopup->onClosed.Add(*this, &SpacesPopupManager::Uncover);
    kidFeedback->OnCloseButtonPress.Add(*this, &SpacesPopupManager::CloseFeedback);
    kidFeedback->OnMessageSent.Add(*this, [this](const shell::KidFeedbackInfo& info) {
        CloseFeedback();
        spaces->OnKidFeedbackSent.Raise(info);
    });
    spaces->topBarManager->OnOpenRewardClick.Add(*this, [this] { OpenScreen(rewardScreen); });
    if (rewardScreen) rewardScreen->OnClose.Add(*this, &SpacesPopupManager::CloseScreen);
    spaces->topBarManager->OnOpenPortalClick.Add(*this, [this] { OpenScreen(portalScreen); });
    portalScreen->OnClose.Add(*this, &SpacesPopupManager::CloseScreen);
    portalScreen->OnPortalEnter.Add(*this, &SpacesPopupManager::OnPortalEnter);
}

bool SpacesPopupManager::Cover() {
    if (isCovered_ || !spaces->CurrentSpace()) return false;
    isCovered_ = true;
    spaces->SetCovered(true);
    return true;
}

void SpacesPopupManager::Uncover() {
    if (std::exchange(isCovered_, false)) spaces->SetCovered(false);
}

void SpacesPopupManager::OpenMicPermissionPopup() {
    if (Cover()) hostMicPermissionPopup->OpenByItself();
}

// How the child likes it here.

void SpacesPopupManager::CheckForFeedbackShow() {
    if (!std::exchange(startup_, false)) return;
    const int session = GetWorld().System<backend::PlayerDataController>().stats.GetValueFor(backend::StatIDs::Session);
    if (session == 0 || session % autoShowFeedbackSessionCount != 0) return;
    foundation::Extensions::Delay(*this, 0.5, [this] { OpenFeedback(); });
}

void SpacesPopupManager::OpenFeedback() {
    if (Cover()) kidFeedback->Show();
}

void SpacesPopupManager::CloseFeedback() {
    kidFeedback->Hide();
    Uncover();
}

// Other screens.

void SpacesPopupManager::OpenScreen(const Ref<OverlayScreen>& screen) {
    if (!screen || !Cover()) return;
    screen_ = screen;
    spaces->player->HidePlayerAvatar();
    screen->OpenScreen();
}

void SpacesPopupManager::CloseScreen() {
    if (!screen_) return;
    std::exchange(screen_, nullptr)->CloseScreen();
    spaces->player->ShowPlayerAvatar();
    Uncover();
}

void SpacesPopupManager::CloseAll() {
    CloseScreen();
    hostMicPermissionPopup->Close();
    if (isCovered_) CloseFeedback();
}

bool SpacesPopupManager::HandlePortalScreen(Space& space) {
    if (!space.PortalsAvailable) return false;
    const auto* houser = space.GetObject().Get<PortalHouser>();
    portalScreen->destinations = houser ? houser->Destinations() : std::vector<PortalDestination*>();
    if (!portalScreen->destinations.empty()) return true;
    Logger::LogError(this, space.Code +
                               ": PortalsAvailable is true but the space does not contain any portal "
                               "destinations! Setting PortalsAvailable to false...");
    return space.PortalsAvailable = false;
}

void SpacesPopupManager::OnPortalEnter(PortalDestination& destination) {
    GetWorld().System<ui::SoundEffects>().Play("lobby/portal");
    const auto land = WhileAlive(destination, [this, &destination] { Land(destination); });
    if (screenSwapOnPortalEnter && ScreenSwapper::instance)
        ScreenSwapper::instance->SwapScreens("Default", land);
    else
        land();
}

void SpacesPopupManager::Land(PortalDestination& destination) {
    CloseScreen();
    spaces->player->SetPlayerPosition(destination.PlayerPosition);
    spaces->cameraFollow->FocusToPlayer();
    if (foundation::GlobalSettings::Current().portalsEnterDoor) destination.PortalDoor().ForceDoorClick();
}

}  // namespace hub
