#pragma once

#include <string>

#include "foundation/settings/RectTransformData.h"

namespace foundation {

/// A popup as the backend orders it: whether it may show, how often, and where.
struct GenericPopupInfo {
    RectTransformData parentRectData, imageRectData;
    std::string identifier;  // a new one begins the count of showings anew
    bool active = false;
    int repeats = 0;  // showings after the first

    /// An incomplete entry fails: std::exception.
    static GenericPopupInfo FromJson(const engine::Json& entry);
};

}  // namespace foundation
