#include "engine/draw/ShelfPacker.h"

namespace engine {

std::optional<ShelfPacker::Place> ShelfPacker::Add(int width, int height) {
    if (width > size_) return {};
    for (Shelf& shelf : shelves_) {
        if (height > shelf.height || height * 4 < shelf.height * 3 || shelf.used + width > size_) continue;
        shelf.used += width;
        return Place{shelf.used - width, shelf.y};
    }
    if (top_ + height > size_) return {};
    shelves_.push_back({top_, height, width});
    top_ += height;
    return Place{0, shelves_.back().y};
}

}  // namespace engine
