#include "games/grid3d/movement/Walk.h"

#include <utility>

#include "games/grid3d/board/GridDataInterpreter.h"

namespace grid3d {

Walk::Walk(GridDataInterpreter& rules, ObjInfo& object, std::vector<Cell> way)
    : rules_(rules), object_(object), way_(std::move(way)) {
    BeginStep();
}

Walk::~Walk() { End(); }

void Walk::Update() {
    if (!isOver_ && !object_.mover.IsMoving()) EndStep();
}

void Walk::BeginStep() {
    if (++next_ >= way_.size() || stopOnNextPosition_) return End();
    const Cell from = way_[next_ - 1], to = way_[next_];
    if (object_.IsPlayer()) object_.mover.ForceMoveDirLook(to - from);
    if (rules_.CheckPathNodeShouldBlock(to, object_)) return End();
    gotToEndDoor_ = object_.IsPlayer() && rules_.IsEndDoor(to);
    if (gotToEndDoor_) return End();
    rules_.Reserve(to, object_);
    object_.mover.SetTargetPosition(CenterOf(to));
}

void Walk::EndStep() {
    if (rules_.UpdateGridDataForMoveStep(object_, way_[next_ - 1], way_[next_]))
        BeginStep();
    else
        End();
}

void Walk::End() {
    if (std::exchange(isOver_, true)) return;
    if (!object_.mover.IsMoving()) return;
    // Somebody ended it between two tiles.
    rules_.FreeReservation(way_[next_], object_);
    object_.mover.SetTargetPosition(CenterOf(way_[next_ - 1]));
}

}  // namespace grid3d
