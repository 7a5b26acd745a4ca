#include "ui/TiledImageScroller.h"

#include <cmath>

#include "engine/core/World.h"
#include "engine/show/Picture.h"

namespace ui {
using namespace engine;

void TiledImageScroller::OnUpdate() {
    auto& pattern = *GetObject().Get<Pattern>();
    Rect window = pattern.Window();
    const Vec2 moved = Vec2{window.x, window.y} + movementBy * float(GetWorld().clock.delta);
    window.x = moved.x - std::floor(moved.x);  // a whole picture further on it looks the same
    window.y = moved.y - std::floor(moved.y);
    pattern.SetWindow(window);
}

}  // namespace ui
