#include "games/grid3d/lasers/LaserManager.h"

#include <algorithm>
#include <utility>

#include "games/grid3d/board/Board.h"
#include "games/grid3d/board/NotifCenter.h"
#include "games/grid3d/level/Directions.h"

namespace grid3d {
namespace {

GSDT_ObjDir FacingDirection(GSDT_Obj laserExit) {
    return GSDT_ObjDir(int(laserExit) - int(GSDT_Obj::LaserExitNorth) + int(GSDT_ObjDir::North));
}

GSDT_ObjDir GetReflection(GSDT_Obj mirror, GSDT_ObjDir direction) {
    using enum GSDT_ObjDir;
    constexpr GSDT_ObjDir kNorthToEast[]{None, East, North, West, South};
    const GSDT_ObjDir output = kNorthToEast[int(direction)];
    return mirror == GSDT_Obj::MirrorNorthToEast ? output : Invert(output);
}

bool SuffersFromLight(const ObjInfo& object) {
    return object.IsPlayer() || object.objType == ObjType::Wood || object.objType == ObjType::Ice;
}

bool Activates(const LaserBeam& beam, const BoardNode& receiver) {
    const GSDT_ObjDir facing = receiver.stepTypeInfo.FlatStepObjDir;
    return beam.hit == receiver.aboveBlockGO &&
           beam.direction == (facing == GSDT_ObjDir::None ? GSDT_ObjDir::North : facing);
}

int ReceiverNumber(const ObjInfo& receiver) { return int(receiver.gridObject) - int(GSDT_Obj::Receiver1) + 1; }

}  // namespace

LaserManager::LaserManager(Board& board, NotifCenter& notifications) : board_(board), notifications_(notifications) {
    for (const ObjInfo& object : board.Objects()) {
        if (object.objType == ObjType::LaserExit) exits_.push_back(board.GetNode(object));
        if (object.objType == ObjType::LaserReceiver) receivers_.push_back(board.GetNode(object));
    }
}

void LaserManager::Update() {
    const std::vector<LaserBeam> before = std::exchange(beams_, {});
    for (const BoardNode* exit : exits_) Shine(exit->gridPos, FacingDirection(exit->aboveBlockGO->gridObject));
    if (beams_ == before) return;

    for (const LaserBeam& beam : beams_) {
        if (!beam.hit || std::ranges::count(before, beam.hit, &LaserBeam::hit)) continue;
        if (SuffersFromLight(*beam.hit)) beam.hit->isHitByLaser = true;
        OnLaserHit.Raise(*beam.hit);
    }
    UpdateReceivers();
}

void LaserManager::Shine(Cell start, GSDT_ObjDir direction) {
    LaserBeam beam{start, direction};
    const Cell step = ObjDirToDirection(direction);
    const BoardNode* end = board_.GetNode(start + step);
    for (; end && !end->aboveBlockGO; end = board_.GetNode(end->gridPos + step)) ++beam.length;
    if (end) beam.hit = end->aboveBlockGO;

    // Mirrors can send light round in a circle, or two lasers shine at each other.
    const auto isSameWay = [&](const LaserBeam& known) {
        return known == beam || (end && known.start == end->gridPos && known.direction == Invert(direction));
    };
    if (std::ranges::any_of(beams_, isSameWay)) return;
    beams_.push_back(beam);
    if (beam.hit && beam.hit->objType == ObjType::Mirror && !beam.hit->isMoving)
        Shine(end->gridPos, GetReflection(beam.hit->gridObject, direction));
}

void LaserManager::UpdateReceivers() {
    for (const BoardNode* receiver : receivers_) {
        const ObjInfo& object = *receiver->aboveBlockGO;
        const bool isActivated = std::ranges::any_of(beams_, [&](const auto& beam) { return Activates(beam, *receiver); });
        if (isActivated == IsActivated(object)) continue;
        if (isActivated)
            activated_.push_back(&object);
        else
            std::erase(activated_, &object);
        (isActivated ? notifications_.GateReceiverOnAttempt : notifications_.GateReceiverOffAttempt)
            .Raise(ReceiverNumber(object));
    }
}

bool LaserManager::IsActivated(const ObjInfo& receiver) const { return std::ranges::count(activated_, &receiver); }

}  // namespace grid3d
