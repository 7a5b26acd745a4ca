#include "games/grid3d/lasers/WoodDestruction.h"

#include <algorithm>

#include "games/grid3d/board/Board.h"
#include "games/grid3d/board/GridDataInterpreter.h"

namespace grid3d {
namespace {

constexpr float kBurnSeconds = 3;

}  // namespace

WoodDestruction::WoodDestruction(Board& board, GridDataInterpreter& rules) : rules_(rules) {
    for (ObjInfo& object : board.Objects())
        if (object.objType == ObjType::Wood) wood_.push_back({&object});
}

void WoodDestruction::Update(float seconds) {
    for (Wood& wood : wood_) {
        if (!wood.object->isHitByLaser || wood.burnt == 1) continue;
        wood.burnt = std::min(wood.burnt + seconds / kBurnSeconds, 1.f);
        if (wood.burnt < 1) continue;
        rules_.RemoveFromBoard(*wood.object);
        OnBurnFinish.Raise(*wood.object);
    }
}

float WoodDestruction::Burnt(const ObjInfo& wood) const { return std::ranges::find(wood_, &wood, &Wood::object)->burnt; }

bool WoodDestruction::IsBurning() const {
    return std::ranges::any_of(wood_, [](const Wood& wood) { return wood.object->isHitByLaser && wood.burnt < 1; });
}

}  // namespace grid3d
