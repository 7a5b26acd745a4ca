#include "games/grid3d/magnets/MagnetManager.h"

#include <algorithm>

#include "games/grid3d/board/Board.h"
#include "games/grid3d/board/GridDataInterpreter.h"
#include "games/grid3d/level/Directions.h"
#include "games/grid3d/movement/Pathfinding.h"

namespace grid3d {
namespace {

GSDT_ObjDir PullingDirection(GSDT_Obj magnet) {
    return GSDT_ObjDir(int(magnet) - int(GSDT_Obj::MagnetNorth) + int(GSDT_ObjDir::North));
}

/// In cells; 0 for what isn't drawn to magnets.
int Range(const ObjInfo& object, int strength) {
    constexpr int kAluminum[]{0, 2, 3, 5}, kIron[]{0, 0, 2, 3};
    if (object.objType == ObjType::Aluminum) return kAluminum[strength];
    return object.objType == ObjType::Iron ? kIron[strength] : 0;
}

}  // namespace

MagnetManager::MagnetManager(Board& board, const GridDataInterpreter& rules) : board_(board), rules_(rules) {
    for (const ObjInfo& object : board.Objects())
        if (object.objType == ObjType::Magnet)
            magnets_.push_back({&object, board.GetNode(object)->gridPos, PullingDirection(object.gridObject)});
}

void MagnetManager::Update() {
    for (Magnet& magnet : magnets_) {
        UpdateSide(magnet, magnet.pulled, magnet.direction, true);
        UpdateSide(magnet, magnet.pushed, Invert(magnet.direction), false);
    }
}

void MagnetManager::UpdateSide(const Magnet& magnet, ObjInfo*& held, GSDT_ObjDir side, bool pulls) {
    const Cell away = ObjDirToDirection(side);
    // Gates, also closed ones, don't weaken a magnet.
    int distance = 1;
    const BoardNode* node = board_.GetNode(magnet.cell + away);
    for (; node && (!node->aboveBlockGO || node->aboveBlockGO->objType == ObjType::Gate); ++distance)
        node = board_.GetNode(node->gridPos + away);
    ObjInfo* nearest = node ? node->aboveBlockGO : nullptr;
    const int range = nearest ? Range(*nearest, magnet.strength) : 0;
    if (distance > range) nearest = nullptr;

    if (held != nearest) {
        if (held) held->UnregisterMagnet(*magnet.object);
        if (nearest) nearest->RegisterMagnet(*magnet.object);
        held = nearest;
    }
    if (!held || held->isMoving || !held->Obeys(*magnet.object)) return;
    if (pulls ? distance == 1 : distance == range) return;
    const Cell next = node->gridPos + ObjDirToDirection(pulls ? Invert(side) : side);
    if (CanStep(rules_, *held, node->gridPos, next)) OnAttraction.Raise(*held, next);
}

int MagnetManager::Strength(const ObjInfo& magnet) const { 
    return std::ranges::find(magnets_, &magnet, &Magnet::object)->strength;
 }

void MagnetManager::SetStrength(const ObjInfo& magnet, int strength) {
    std::ranges::find(magnets_, &magnet, &Magnet::object)->strength = std::clamp(strength, 1, kMaxStrength);
}

}  // namespace grid3d
