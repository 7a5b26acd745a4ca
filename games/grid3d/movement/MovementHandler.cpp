#include "games/grid3d/movement/MovementHandler.h"

#include <utility>

#include "games/grid3d/board/GridDataInterpreter.h"
#include "games/grid3d/movement/Pathfinding.h"
#include "games/grid3d/movement/SelectionManager.h"

namespace grid3d {

bool MovementHandler::HandleGridStepPressed(Cell cell) {
    ObjInfo* object = selection_.Selected();
    if (!object || !(object->IsPlayer() || object->IsMovableNonPlayerObject())) return false;
    if (!object->mover.CanMove || object->isStuckInHole || object->IsPulledByMagnet()) return false;
    if (walk_ && cell == waitingPress_.value_or(walk_->Goal())) return true;  // it is on its way there
    if (snapshots) snapshots->clear();
    auto way = FindPath(rules_, *object, cell, snapshots);
    if (way.empty() || (way.size() == 1 && !walk_)) return false;
    if (walk_) {
        walk_->StopOnNextPosition();
        waitingPress_ = cell;
        return true;
    }
    walk_.emplace(rules_, *object, std::move(way));
    return true;
}

void MovementHandler::Update() {
    if (!walk_) return;
    walk_->Update();
    if (!walk_->IsOver()) return;
    const bool gotToEndDoor = walk_->GotToEndDoor();
    ObjInfo& object = walk_->Object();
    walk_.reset();
    OnMovementEnd.Raise();
    if (gotToEndDoor) return RobotGotToEndDoor.Raise();
    if (object.isStuckInHole) selection_.ClearSelection();
    if (const auto press = std::exchange(waitingPress_, {})) HandleGridStepPressed(*press);
}

void MovementHandler::EndMovement() {
    walk_.reset();
    waitingPress_.reset();
}

}  // namespace grid3d
