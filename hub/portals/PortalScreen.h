#pragma once

#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/data/OrderedMap.h"
#include "hub/spaces/OverlayScreen.h"

namespace avatar {
class Figure;
}
namespace backend {
struct ChildProfile;
}
namespace engine {
class Button;
}

namespace hub {

class PortalController;
class PortalDestination;

/// The child before a shelf of portals, one shelf for each room.
class PortalScreen final : public engine::Component, public OverlayScreen {
public:
    engine::Ref<engine::Object> screenUI, controllerParent;
    engine::Ref<engine::Button> closeButton;
    engine::Ref<avatar::Figure> avatar;

    engine::Signal<PortalDestination&> OnPortalEnter;

    void Setup(const backend::ChildProfile& child);
    void OpenScreen() override;
    void CloseScreen() override;

    void CreatePortalsForSpace(const std::string& space, const std::vector<PortalDestination*>& destinations);
    /// Shows this room's portals from now on; false when it has none.
    bool TryEnableController(const std::string& space);

private:
    void OnCreate() override;

    engine::OrderedMap<std::string, engine::Ref<PortalController>> controllerBySpace_;
};

}  // namespace hub
