#include "games/grid3d/magnets/MagnetManager.h"

#include <algorithm>
#include <cmath>

#include "games/grid3d/movement/Pathfinding.h"

namespace grid3d {
namespace {

// In cells, by strength from 1 on.
constexpr int kAluminumRange[]{0, 2, 3, 5}, kIronRange[]{0, 0, 2, 3};

int Range(const ObjInfo& object, int strength) {
    if (object.objType == ObjType::Aluminum) return kAluminumRange[strength];
    return object.objType == ObjType::Iron ? kIronRange[strength] : 0;
}

}  // namespace

MagnetManager::MagnetManager(GridMng& grid) : grid_(grid) {
    for (const ObjInfo& object : grid.board.Objects()) {
        if (object.objType != ObjType::Magnet) continue;
        const GSDT_ObjDir direction = DirectionOf(object.gridObject);
        magnets_.push_back({&object, {direction, true}, {Invert(direction), false}});
    }
}

void MagnetManager::Update(float seconds) {
    time_ += seconds;
    for (const auto& walk : walks_) walk->Update();
    std::erase_if(walks_, [](const auto& walk) { return walk->IsOver(); });
    for (Magnet& magnet : magnets_) {
        UpdateSide(magnet, magnet.before);
        UpdateSide(magnet, magnet.behind);
    }
}

void MagnetManager::UpdateSide(const Magnet& magnet, Side& side) {
    const Cell away = StepTo(side.direction);
    // Gates don't weaken a magnet, not even closed ones.
    const auto isFree = [](const BoardNode& node) {
        return !node.aboveBlockGO || node.aboveBlockGO->objType == ObjType::Gate;
    };
    int distance = 1;
    const BoardNode* node = grid_.board.GetNode(CellAt(magnet.object->mover.position) + away);
    for (; node && isFree(*node); ++distance) node = grid_.board.GetNode(node->gridPos + away);

    const int range = node ? Range(*node->aboveBlockGO, magnet.strength) : 0;
    Hold(magnet, side, distance <= range ? node->aboveBlockGO : nullptr);
    if (!side.held || !side.held->Obeys(*magnet.object) || side.held->mover.IsMoving()) return;
    if (distance == (side.pulls ? 1 : range)) return;
    // Asked again and again: its way may get free later, such as when a gate opens.
    const Cell next = side.pulls ? node->gridPos - away : node->gridPos + away;
    if (!CanStep(grid_.rules, *side.held, node->gridPos, next)) return;
    walks_.push_back(std::make_unique<Walk>(grid_.rules, *side.held, std::vector{node->gridPos, next}));
}

void MagnetManager::Hold(const Magnet& magnet, Side& side, ObjInfo* cube) {
    if (cube == side.held) return;
    if (side.held) side.held->UnregisterMagnet(*magnet.object);
    side.held = cube;
    if (!cube) return;
    cube->RegisterMagnet(*magnet.object);
    grid_.StopAndDeselect(*cube);  // a child may just have it in hand
}

int MagnetManager::Strength(const ObjInfo& magnet) const {
    return std::ranges::find(magnets_, &magnet, &Magnet::object)->strength;
}

void MagnetManager::SetStrength(const ObjInfo& magnet, int strength) {
    std::ranges::find(magnets_, &magnet, &Magnet::object)->strength = std::clamp(strength, 1, kMaxStrength);
}

void MagnetManager::Show(std::vector<engine::PlacedPiece>& pieces) const {
    for (const Magnet& magnet : magnets_) {
        const bool isSelected = grid_.selection.Selected() == magnet.object;
        if (isSelected || magnet.before.held) ShowReach(magnet, magnet.before, pieces);
        if (isSelected || magnet.behind.held) ShowReach(magnet, magnet.behind, pieces);
    }
}

void MagnetManager::ShowReach(const Magnet& magnet, const Side& side, std::vector<engine::PlacedPiece>& pieces) const {
    const Cell away = StepTo(side.direction);
    Cell cell = CellAt(magnet.object->mover.position);
    for (int distance = 1; distance <= kIronRange[magnet.strength]; ++distance) {
        const BoardNode* node = grid_.board.GetNode(cell = cell + away);
        if (!node || !node->HasFloor()) continue;
        // A wave that goes the way of the cube, faster the stronger the magnet is.
        const float phase = time_ * 2.5f * float(magnet.strength) + float(side.pulls ? distance : -distance);
        const float size = 0.8f + 0.15f * std::sin(phase);
        pieces.push_back({.piece = "reach", .position = CenterOf(cell), .size = {size, size, 1}});
    }
}

void MagnetManager::Hear(std::vector<std::string_view>& sounds) const {
    for (const Magnet& magnet : magnets_) {
        if (magnet.before.held) sounds.push_back("pull");
        if (magnet.behind.held) sounds.push_back("push");
    }
}

}  // namespace grid3d
