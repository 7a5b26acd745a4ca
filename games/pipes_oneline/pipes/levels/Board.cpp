#include "games/pipes_oneline/pipes/levels/Board.h"

#include <algorithm>

namespace Pipes {

Board::Board(Level level) : level_(std::move(level)) {
    for (const Cell& cell : level_.cells) sides_.push_back(Turned(cell.sides, 4 - cell.quarters));
}

bool Board::MayTurn(int cell) const {
    const Cell& plan = level_.cells[std::size_t(cell)];
    return plan.sides != 0 && !plan.isEnd;
}

void Board::Turn(int cell) {
    int& sides = sides_[std::size_t(cell)];
    sides = Turned(sides, 1);
}

int Board::Neighbour(int cell, int side) const {
    const int column = cell % level_.columns, row = cell / level_.columns;
    switch (side) {
        case side::left:
            return column > 0 ? cell - 1 : -1;
        case side::right:
            return column + 1 < level_.columns ? cell + 1 : -1;
        case side::top:
            return row > 0 ? cell - level_.columns : -1;
        default:
            return row + 1 < level_.rows ? cell + level_.columns : -1;
    }
}

std::vector<Board::Reached> Board::Flow(int source) const {
    std::vector<Reached> wet{{source, source, 0}};
    std::vector<bool> seen(sides_.size());
    seen[std::size_t(source)] = true;
    for (std::size_t i = 0; i < wet.size(); ++i) {
        const Reached here = wet[i];
        for (const int side : kSides) {
            const int next = SidesOf(here.cell) & side ? Neighbour(here.cell, side) : -1;
            if (next == -1 || seen[std::size_t(next)] || !(SidesOf(next) & Opposite(side))) continue;
            seen[std::size_t(next)] = true;
            wet.push_back({next, here.cell, here.steps + 1});
        }
    }
    return wet;
}

std::vector<int> Board::WayOf(const Path& path) const {
    const std::vector<Reached> wet = Flow(path.source);
    const auto find = [&wet](int cell) { return std::ranges::find(wet, cell, &Reached::cell); };
    std::vector<int> way{find(path.destination) != wet.end() ? path.destination : wet.back().cell};
    while (way.back() != path.source) way.push_back(find(way.back())->from);
    std::ranges::reverse(way);
    return way;
}

bool Board::IsSolved() const {
    return !level_.paths.empty() &&
           std::ranges::all_of(level_.paths, [this](const Path& path) { return IsConnected(path); });
}

}  // namespace Pipes
