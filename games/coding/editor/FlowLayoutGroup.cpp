#include "games/coding/editor/FlowLayoutGroup.h"

namespace Tinkerpaw {
using namespace engine;

std::vector<Vec2> FlowLayoutGroup::Place(const std::vector<float>& widths) const {
    std::vector<Vec2> places;
    Vec2 next;
    for (const float width : widths) {
        if (next.x > 0 && next.x + width > room) next = {0, next.y + rowHeight};
        places.push_back(next);
        next.x += width + spacing;
    }
    return places;
}

}  // namespace Tinkerpaw
