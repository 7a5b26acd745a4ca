#pragma once

namespace engine {
class Object;
}

namespace hub {

class PortalController;
class PortalDestination;
class PortalObject;
class PortalScreen;

PortalScreen& AddPortalScreen(engine::Object& page);
PortalController& AddPortalShelf(engine::Object& parent);
PortalObject& AddPortal(engine::Object& shelf, const PortalDestination& destination);

}  // namespace hub
