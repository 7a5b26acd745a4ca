#include "ui/Draggable.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/show/Stage.h"

namespace ui {
using namespace engine;

Vec2 Draggable::PlaceOf(Vec2 point) const {
    const Object& parent = *GetObject().Parent();
    const Rect page = parent.GetTransform().Bounds();
    Vec2 place = GetWorld().System<Stage>().ToScreen(parent).Inverse() * point;
    if (parent.GetTransform().RightToLeft()) place.x = -place.x;
    return {std::clamp(place.x, page.x, page.Right()), std::clamp(place.y, page.y, page.Top())};
}

void Draggable::OnDragBegin(const Touch& touch) {
    if (finger_ || !mayBeLifted()) return;
    finger_ = touch.finger;
    onLift();
    grip_ = GetTransform().Position() - PlaceOf(touch.start);
    onMove(PlaceOf(touch.position) + grip_);
}

void Draggable::OnDrag(const Touch& touch) {
    if (finger_ == touch.finger) onMove(PlaceOf(touch.position) + grip_);
}

void Draggable::OnDragEnd(const Touch& touch) {
    if (finger_ != touch.finger) return;
    finger_.reset();
    onDrop();
}

}  // namespace ui
