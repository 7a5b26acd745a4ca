#include "engine/layout/Grid.h"

#include "engine/core/Object.h"

namespace engine {

int Grid::Columns(float width, int items) const {
    const int fitting = columns > 0 ? columns : int((width + spacing) / (cell.x + spacing));
    return std::clamp(fitting, 1, std::max(1, items));
}

Vec2 Grid::PreferredSize(float width) const {
    const int items = int(Items().size());
    if (items == 0) return margins.Size();
    const int across = Columns(width - margins.Size().x, items), down = (items + across - 1) / across;
    return Vec2{float(across), float(down)} * (cell + Vec2{spacing, spacing}) - Vec2{spacing, spacing} + margins.Size();
}

void Grid::ArrangeChildren(Vec2 room) {
    const std::vector<Object*> items = Items();
    const int across = Columns(room.x, int(items.size()));
    const float used = float(across) * (cell.x + spacing) - spacing;
    const Vec2 first{margins.left + std::max(0.f, room.x - used) / 2, margins.top};
    for (int i = 0; i < int(items.size()); ++i) {
        const Vec2 step{float(i % across), float(i / across)};
        Place(*items[std::size_t(i)], first + step * (cell + Vec2{spacing, spacing}), cell);
    }
}

}  // namespace engine
