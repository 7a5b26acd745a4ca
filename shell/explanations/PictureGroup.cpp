#include "shell/explanations/PictureGroup.h"

#include "engine/core/World.h"
#include "ui/Picture.h"

namespace shell {
using namespace engine;
namespace {

struct Grid {
    int columns = 1, rows = 1;
    float side = 0;  // of each place
};

Grid FindGrid(int pictures, Vec2 room) {
    Grid best;
    for (int columns = 1; columns <= pictures; ++columns) {
        const int rows = (pictures + columns - 1) / columns;
        const float side = std::min(room.x / float(columns), room.y / float(rows));
        if (side > best.side) best = {columns, rows, side};
    }
    return best;
}

}  // namespace

Object& AddPictures(Object& parent, const backend::PictureRow& pictures, Vec2 position, Vec2 room) {
    constexpr float kFilled = 0.9f;  // of a place
    BuildScope building(parent.GetWorld());
    Object& group = parent.Add("Pictures");
    group.GetTransform().SetPosition(position).SetSize(room);
    const int all = int(pictures.size());
    const Grid grid = FindGrid(all, room);
    for (int i = 0; i < all; ++i) {
        const int row = i / grid.columns;
        const int inRow = std::min(grid.columns, all - row * grid.columns);  // the last row may be shorter
        const Vec2 place{(float(i % grid.columns) - float(inRow - 1) / 2) * grid.side,
                         (float(grid.rows - 1) / 2 - float(row)) * grid.side};
        const float side = grid.side * kFilled;
        Picture& shadow = ui::Picture(group, "ui/foot-shadow", {.width = side * 0.8f});
        Picture& picture = ui::Picture(group, pictures[std::size_t(i)], {.position = place, .box = {side, side}});
        const Vec2 shape = picture.GetSprite().Size();  // a flat one stands on its shadow, too
        shadow.GetTransform().SetPosition(place - Vec2{0, side / 2 * std::min(1.f, shape.y / shape.x)});
    }
    return group;
}

}  // namespace shell
