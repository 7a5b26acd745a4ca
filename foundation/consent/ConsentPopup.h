#pragma once

namespace engine {
class Object;
}

namespace foundation {

class GDPRPopupHandler;

/// The popup in which a parent decides what the app may keep and record.
GDPRPopupHandler& MakeConsentPopup(engine::Object& page);

}  // namespace foundation
