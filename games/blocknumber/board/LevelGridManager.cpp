#include "games/blocknumber/board/LevelGridManager.h"

#include <algorithm>

namespace blocknumber {

Block& LevelGridManager::AddBlockToGrid(std::unique_ptr<Block> block) {
    return *gridData_.emplace_back(std::move(block));
}

std::unique_ptr<Block> LevelGridManager::TakeBlock(const Block& block) {
    const auto place = std::ranges::find(gridData_, &block, &std::unique_ptr<Block>::get);
    if (place == gridData_.end()) return nullptr;
    std::unique_ptr<Block> taken = std::move(*place);
    gridData_.erase(place);
    return taken;
}

Block* LevelGridManager::Find(Cell cell, const Condition& condition) const {
    for (const auto& block : gridData_)
        if (block->cell == cell && condition(*block)) return block.get();
    return nullptr;
}

bool LevelGridManager::IsGridPositionEmpty(Cell cell) const {
    return !Find(cell, [](const Block& block) { return block.type != BlockType::Assist; });
}

std::vector<Block*> LevelGridManager::GetGridObjectsInLine(Cell start, Cell direction, int length) const {
    const auto takesPart = [](const Block& block) { return block.type != BlockType::Assist && !block.isGone; };
    std::vector<Block*> line;
    for (Cell cell = start + direction; length > 0; cell = cell + direction, --length) {
        Block* block = Find(cell, takesPart);
        if (!block) break;
        line.push_back(block);
    }
    return line;
}

}  // namespace blocknumber
