#include "games/grid3d/prototype/MagnetLogic.h"

#include <algorithm>
#include <limits>

#include "games/grid3d/board/GameLogger.h"
#include "games/grid3d/board/GridDataHistoryMng.h"
#include "games/grid3d/movement/Pathfinding.h"

namespace grid3d {
namespace {

bool IsMetal(const ObjInfo& object) {
    using enum ObjType;
    return object.objType == Metal || object.objType == Iron || object.objType == Aluminum || object.objType == Gold;
}

}  // namespace

MagnetLogic::MagnetLogic(GridMng& grid) : grid_(grid) {
    for (const ObjInfo& object : grid.board.Objects())
        if (object.objType == ObjType::Magnet) magnets_.push_back(&object);
}

void MagnetLogic::Update(float) {
    for (const auto& walk : walks_) walk->Update();
    std::erase_if(walks_, [](const auto& walk) { return walk->IsOver(); });
    for (const ObjInfo* magnet : magnets_)
        for (ObjInfo* object : mySensor_.Scan(grid_.board, *magnet)) {
            hasSensed_ = true;
            if (IsMetal(*object) && !object->isStuckInHole && !object->IsPulledByMagnet()) Take(*magnet, *object);
        }
}

void MagnetLogic::Take(const ObjInfo& magnet, ObjInfo& object) {
    object.RegisterMagnet(magnet);
    grid_.StopAndDeselect(object);
    grid_.notifications.mailbox.AddW4IData(
        {"Magnet", GridDataHistoryMng::kId, "taken", std::to_string(int(object.gridObject))});

    Cell nearest;
    float distance = std::numeric_limits<float>::max();
    for (const Cell step : {Cell{0, 1}, Cell{0, -1}, Cell{1, 0}, Cell{-1, 0}}) {
        const BoardNode* node = grid_.board.GetNode(CellAt(magnet.mover.position) + step);
        const float away = node ? (CenterOf(node->gridPos) - object.mover.position).Length() : distance;
        if (away >= distance) continue;
        distance = away;
        nearest = node->gridPos;
    }
    auto way = FindPath(grid_.rules, object, nearest);
    if (way.size() > 1) walks_.push_back(std::make_unique<Walk>(grid_.rules, object, std::move(way)));
}

void MagnetLogic::Hear(std::vector<std::string_view>& sounds) const {
    if (hasSensed_) sounds.push_back("thinking-magnet");
}

}  // namespace grid3d
