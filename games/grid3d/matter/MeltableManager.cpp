#include "games/grid3d/matter/MeltableManager.h"

#include <cstdlib>

#include "games/grid3d/board/Board.h"
#include "games/grid3d/board/GridDataInterpreter.h"

namespace grid3d {
namespace {

bool IsBeside(Cell a, Cell b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y) == 1; }

}  // namespace

MeltableManager::MeltableManager(Board& board, GridDataInterpreter& rules) : board_(board), rules_(rules) {
    for (ObjInfo& object : board.Objects())
        if (object.objType == ObjType::Ice) meltables_.emplace_back(object, board.GetNode(object)->gridPos);
}

void MeltableManager::HandleTemperature(int degrees) {
    const BoardNode* robot = board_.GetNode(board_.Robot());
    for (Meltable& meltable : meltables_)
        if (IsBeside(meltable.GetCell(), robot->gridPos)) meltable.MeltTick(degrees);
}

void MeltableManager::Update(float seconds) {
    for (Meltable& meltable : meltables_) {
        meltable.Update(seconds);
        UpdateCell(meltable);
    }
}

void MeltableManager::UpdateCell(Meltable& meltable) {
    ObjInfo& ice = meltable.Object();
    ice.isAbleToEnterSmallHole = meltable.State() > MeltState::Solid;
    ice.objType = meltable.IsIce() ? ObjType::Ice : ObjType::Water;

    const BoardNode* place = board_.GetNode(ice);
    if (place) meltable.SetCell(place->gridPos);
    BoardNode& node = *board_.GetNode(meltable.GetCell());
    if (ice.isStuckInHole)
        node.stepTypeInfo.InHolePassObjType = meltable.State() == MeltState::Gas ? GSDT_Obj::None : GSDT_Obj::WaterCube;

    if (place && !meltable.IsIce()) rules_.RemoveFromBoard(ice);
    // Where something lies in the water, that is what carries.
    if (!place && meltable.IsIce() && !node.holeBlockGO) node.PutIntoHole(ice);
}

}  // namespace grid3d
