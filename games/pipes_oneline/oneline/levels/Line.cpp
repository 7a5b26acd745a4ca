#include "games/pipes_oneline/oneline/levels/Line.h"

#include <algorithm>

namespace OneLine {

Line::Line(Level level) : lawn_(std::move(level)), open_(std::size_t(lawn_.width * lawn_.height)) {
    for (const int cell : lawn_.path) open_[std::size_t(cell)] = true;
    if (!lawn_.path.empty()) way_ = {lawn_.path.front()};
}

Line Line::Blank(int width, int height) {
    Line line({width, height, {}});
    line.open_.assign(line.open_.size(), true);
    return line;
}

Line::Step Line::Enter(int cell) {
    if (way_.size() > 1 && way_[way_.size() - 2] == cell) {
        way_.pop_back();
        return Step::GrownBack;
    }
    if (!CanMow(cell)) return Step::None;
    way_.push_back(cell);
    return Step::Mown;
}

bool Line::CanMow(int cell) const {
    return !way_.empty() && lawn_.AreNeighbours(Head(), cell) && IsOpen(cell) && !IsMown(cell);
}

void Line::Hint() {
    constexpr std::size_t kSteps = 3;
    if (!HasHint()) return;
    hinted_ = std::min(std::max(hinted_, std::size_t(CountRight()) - 1) + kSteps, lawn_.path.size() - 1);
    way_.assign(lawn_.path.begin(), lawn_.path.begin() + std::ptrdiff_t(hinted_) + 1);
}

std::vector<int> Line::WayOn() const {
    const std::ptrdiff_t right = CountRight();
    std::vector<int> cells(way_.rbegin(), way_.rend() - (right - 1));
    cells.insert(cells.end(), lawn_.path.begin() + right, lawn_.path.end());
    return cells;
}

std::ptrdiff_t Line::CountRight() const { return std::ranges::mismatch(way_, lawn_.path).in1 - way_.begin(); }

bool Line::IsMown(int cell) const { return std::ranges::find(way_, cell) != way_.end(); }

}  // namespace OneLine
