#pragma once

#include <string>

#include "engine/math/Geometry.h"
#include "foundation/helpers/PersistentManager.h"

namespace shell {

/// Gives the mouse a picture of the app's own. The gallery has one.
class CursorManager final : public foundation::PersistentManager<CursorManager> {
public:
    std::string testCursor = "ui/cursor";
    engine::Vec2 hotspot{24, 5};  // where it points, in pixels from the upper left corner

    static const std::string& CurrentCursor() { return currentCursor_; }
    void ChangeCursor(const std::string& picture, engine::Vec2 pointsAt);
    /// A hidden one stays in the middle of the window.
    static void SetCursorVisibility(bool visible);

private:
    void OnStart() override { ChangeCursor(testCursor, hotspot); }

    static inline std::string currentCursor_;
};

}  // namespace shell
