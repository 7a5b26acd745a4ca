#include "games/coding/board/GridManager.h"

#include <algorithm>

namespace Tinkerpaw {

void GridManager::CreateBoardItems(const LevelData& level) {
    size_ = level.gridSize;
    items_.clear();
    for (const GridItem& item : level.gridItems) items_.push_back(std::make_unique<GridPointType>(item));
    onItemsCreated.Raise();
    LasersSetUp();
}

void GridManager::RemoveGridPointItem(const GridPointType& item) {
    onItemRemoved.Raise(item);
    std::erase_if(items_, [&](const auto& each) { return each.get() == &item; });
}

void GridManager::SetNewPositionToItem(GridPointType& item, Cell cell) {
    const Cell from = item.locationOnGrid;
    item.wayToCell += {float(cell.x - from.x), float(cell.y - from.y)};
    item.locationOnGrid = cell;
}

GridManager::LaserHits GridManager::LasersSetUp() {
    LaserHits hits;
    for (const auto& item : items_)
        if (item->IsLaser()) LetShine(*item, hits);
    onLasersChanged.Raise();
    return hits;
}

void GridManager::LetShine(GridPointType& laser, LaserHits& hits) const {
    const GridPointType* const stoppedBefore = std::exchange(laser.stoppedBy, nullptr);
    laser.beam.clear();
    if (!laser.isOnOff) return;
    for (Cell cell = laser.locationOnGrid + laser.item.beam; IsItemPointOnGrid(cell); cell = cell + laser.item.beam) {
        const GridPointType* const met = GetGridPointType(cell);
        if (met && met->IsHelper()) {
            laser.stoppedBy = met;
            hits.helpers += met != stoppedBefore;
            return;
        }
        hits.monkey |= met && met->IsMonkey();
        laser.beam.push_back(cell);
    }
}

bool GridManager::SetLaserOnOff(const std::string& name, bool on) {
    bool found = false;
    for (const auto& item : items_)
        if (item->IsLaser() && item->item.command && item->item.command->Name() == name) {
            item->isOnOff = on;
            found = true;
        }
    return found;
}

bool GridManager::IsItemPointOnGrid(Cell cell) const {
    return cell.x >= 0 && cell.x < size_.x && cell.y >= 0 && cell.y < size_.y;
}

bool GridManager::IsLaserOnTile(Cell cell) const {
    return std::ranges::any_of(items_, [&](const auto& item) { return std::ranges::count(item->beam, cell) > 0; });
}

GridPointType* GridManager::GetGridPointType(const std::string& type) const {
    const auto found = std::ranges::find(items_, type, [](const auto& item) { return item->myType; });
    return found == items_.end() ? nullptr : found->get();
}

GridPointType* GridManager::GetGridPointType(Cell cell) const {
    const auto found = std::ranges::find(items_, cell, [](const auto& item) { return item->locationOnGrid; });
    return found == items_.end() ? nullptr : found->get();
}

template <class Condition>
std::vector<GridPointType*> GridManager::All(Condition condition) const {
    std::vector<GridPointType*> all;
    for (const auto& item : items_)
        if (condition(*item)) all.push_back(item.get());
    return all;
}

int GridManager::Bananas() const {
    return int(All([](const GridPointType& item) { return item.myType == "banana"; }).size());
}

std::vector<GridPointType*> GridManager::Helpers() const {
    return All([](const GridPointType& item) { return item.IsHelper(); });
}

std::vector<GridPointType*> GridManager::SwitchableLasers() const {
    return All([](const GridPointType& item) { return item.Is("active"); });
}

}  // namespace Tinkerpaw
