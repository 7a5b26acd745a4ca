#pragma once

#include <string>

namespace engine {
class Object;
}

namespace foundation {

class GDPRPopupHandler;

/// The popup in which a parent decides what the app may keep and record. `place` tells analytics where it is.
GDPRPopupHandler& MakeConsentPopup(engine::Object& page, const std::string& place);

}  // namespace foundation
