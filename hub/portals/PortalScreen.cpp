#include "hub/portals/PortalScreen.h"

#include "avatar/figure/Figure.h"
#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "hub/portals/PortalController.h"
#include "hub/portals/PortalLook.h"

namespace hub {
using namespace engine;

void PortalScreen::OnCreate() {
    closeButton->onClick.Add(*this, [this] { OnClose.Raise(); });
}

void PortalScreen::Setup(const backend::ChildProfile& child) { avatar->Show(child); }

void PortalScreen::OpenScreen() {
    screenUI->SetActive(true);
    screenUI->MoveToFront();
    shelf_ = AddPortalShelf(*controllerParent);
    shelf_->SetPortalForSpace(destinations);
    shelf_->OnEnterPortal.Add(*this, [this](PortalDestination& destination) {
        avatar->Cheer();
        OnPortalEnter.Raise(destination);
    });
}

void PortalScreen::CloseScreen() {
    screenUI->SetActive(false);
    shelf_->GetObject().Destroy();
}

}  // namespace hub
