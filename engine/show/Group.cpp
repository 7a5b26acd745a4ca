#include "engine/show/Group.h"

#include "engine/core/World.h"

namespace engine {

void Group::SetAlpha(float alpha) {
    if (alpha_ == alpha) return;
    alpha_ = alpha;
    GetWorld().NoteChange();
}

void Group::SetBlocksTouches(bool blocks) {
    blocksTouches_ = blocks;
    GetWorld().NoteChange();
}

}  // namespace engine
