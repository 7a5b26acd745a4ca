#include "games/pipes_oneline/oneline/LineStroke.h"

#include "engine/core/World.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Pictures.h"

namespace OneLine {
using namespace engine;

void LineStroke::OnCreate() {
    round_ = GetWorld().System<Pictures>().Get("ui/circle");
    colors->onColorChange.Add(*this, [this] { NoteChange(); });
}

void LineStroke::Draw(Painter& painter, const Color& tint) const {
    if (points_.size() < 2) return;
    const ColorMode& mode = colors->Current();
    DrawStroke(painter, 0.5f, -0.05f, mode.lineShadow * tint);
    DrawStroke(painter, 0.5f, -0.02f, mode.lineSide * tint);
    DrawStroke(painter, 0.5f, 0.02f, mode.line * tint);
    DrawStroke(painter, 0.07f, 0, tint);
}

void LineStroke::DrawStroke(Painter& painter, float width, float rise, const Color& color) const {
    const float half = width * cell_ / 2;
    const auto place = [&](Vec2 low, Vec2 high) {
        return Rect{low.x, low.y + rise * cell_, high.x - low.x, high.y - low.y};
    };
    const Affine& toWorld = GetTransform().ToWorld();
    for (std::size_t i = 0; i < points_.size(); ++i) {
        const Vec2 here = points_[i];
        painter.Draw(round_, toWorld, place(here - Vec2{half, half}, here + Vec2{half, half}), color);
        if (i == 0) continue;
        const Vec2 before = points_[i - 1], side = here.x == before.x ? Vec2{half, 0} : Vec2{0, half};
        const Vec2 low{std::min(here.x, before.x), std::min(here.y, before.y)};
        const Vec2 high{std::max(here.x, before.x), std::max(here.y, before.y)};
        painter.Draw({}, toWorld, place(low - side, high + side), color);
    }
}

}  // namespace OneLine
