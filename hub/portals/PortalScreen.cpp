#include "hub/portals/PortalScreen.h"

#include "avatar/figure/Figure.h"
#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "hub/portals/PortalController.h"
#include "hub/scenes/PortalLook.h"

namespace hub {
using namespace engine;

void PortalScreen::OnCreate() {
    closeButton->onClick.Add(*this, [this] { OnClose.Raise(); });
}

void PortalScreen::Setup(const backend::ChildProfile& child) { avatar->Show(child); }

void PortalScreen::OpenScreen() {
    screenUI->SetActive(true);
    screenUI->MoveToFront();
}

void PortalScreen::CloseScreen() { screenUI->SetActive(false); }

void PortalScreen::CreatePortalsForSpace(const std::string& space,
                                         const std::vector<PortalDestination*>& destinations) {
    PortalController& controller = AddPortalShelf(*controllerParent);
    controller.SetPortalForSpace(destinations);
    controller.OnEnterPortal.Add(*this, [this](PortalDestination& destination) {
        avatar->Cheer();
        OnPortalEnter.Raise(destination);
    });
    controllerBySpace_[space] = controller;
}

bool PortalScreen::TryEnableController(const std::string& space) {
    if (!controllerBySpace_.ContainsKey(space)) return false;
    for (const auto& [code, controller] : controllerBySpace_) controller->GetObject().SetActive(code == space);
    return true;
}

}  // namespace hub
