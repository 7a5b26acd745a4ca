#include "games/blocknumber/paths/Pathfinder.h"

#include <algorithm>
#include <deque>
#include <map>
#include <span>

namespace blocknumber {
namespace {

constexpr Cell kSearchOrder[]{kRight, kLeft, kUp, kDown};

/// Every cell that can be reached, with the one before it.
template <class MayEnter>
std::map<Cell, Cell> Flood(Cell start, MayEnter mayEnter) {
    std::map<Cell, Cell> previousNodes{{start, start}};
    for (std::deque<Cell> queue{start}; !queue.empty(); queue.pop_front())
        for (const Cell direction : kSearchOrder) {
            const Cell next = queue.front() + direction;
            if (!previousNodes.contains(next) && mayEnter(next)) {
                previousNodes[next] = queue.front();
                queue.push_back(next);
            }
        }
    return previousNodes;
}

std::set<Cell> CellsOf(const std::map<Cell, Cell>& flooded) {
    std::set<Cell> cells;
    for (const auto& [cell, previous] : flooded) cells.insert(cell);
    return cells;
}

}  // namespace

void Pathfinder::Setup(Cell start) {
    Cell low = start, high = start;
    for (const auto& block : grid_.GridData()) {
        low = {std::min(low.x, block->cell.x), std::min(low.y, block->cell.y)};
        high = {std::max(high.x, block->cell.x), std::max(high.y, block->cell.y)};
    }
    reachable_ = CellsOf(Flood(start, [&](Cell cell) {
        const bool isInside = cell.x >= low.x && cell.x <= high.x && cell.y >= low.y && cell.y <= high.y;
        return isInside && IsWalkable(cell, Obstacles::WallsOnly);
    }));
}

bool Pathfinder::IsWalkable(Cell cell, Obstacles obstacles) const {
    return !grid_.Find(cell, [obstacles](const Block& block) {
        if (IsBlocking(block.type)) return true;
        return obstacles == Obstacles::All && (IsDoor(block.type) || IsLiftable(block.type));
    });
}

std::optional<Pathfinder::Path> Pathfinder::FindPath(Cell start, Cell target, Obstacles obstacles,
                                                     std::optional<Cell> positionToConsiderAvailable) const {
    const auto previousNodes = Flood(start, [&](Cell cell) {
        return reachable_.contains(cell) && (cell == positionToConsiderAvailable || IsWalkable(cell, obstacles));
    });
    if (!previousNodes.contains(target)) return {};
    Path path;
    for (Cell cell = target; cell != start; cell = previousNodes.at(cell)) path.push_back(cell);
    std::ranges::reverse(path);
    return path;
}

std::optional<Pathfinder::Path> Pathfinder::GetShortestPathAround(Cell start, Cell target,
                                                                  const std::function<bool(Cell)>& isBadToStand) const {
    for (const auto directions : {kStraight, kDiagonal}) {
        std::optional<Path> shortest;
        for (const Cell direction : directions) {
            if (isBadToStand && isBadToStand(target + direction)) continue;
            auto path = FindPath(start, target + direction);
            if (path && (!shortest || path->size() < shortest->size())) shortest = std::move(path);
        }
        if (shortest) return shortest;
    }
    return isBadToStand ? GetShortestPathAround(start, target) : std::nullopt;
}

std::set<Cell> Pathfinder::GetReachablePositionsFrom(Cell start) const {
    return CellsOf(
        Flood(start, [&](Cell cell) { return reachable_.contains(cell) && IsWalkable(cell, Obstacles::All); }));
}

}  // namespace blocknumber
