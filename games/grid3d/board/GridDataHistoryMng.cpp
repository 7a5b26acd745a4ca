#include "games/grid3d/board/GridDataHistoryMng.h"

#include "games/grid3d/board/GameLogger.h"

namespace grid3d {

void GridDataHistoryMng::Update(float) {
    Snapshot now;
    for (int x = 0; x < grid_.board.Width(); ++x)
        for (int y = 0; y < grid_.board.Height(); ++y)
            now.push_back(grid_.board.GetNode({x, y})->stepTypeInfo.GetStepCode());
    if (!gridDatasList_.empty()) {
        if (now == gridDatasList_.back()) return;
        CheckGridData(now);
    }
    for (const W4IData& word : grid_.notifications.mailbox.TakeW4IData(kId))
        GameLogger::AddToLog(word.SenderID + ": " + word.InfoID + " " + word.data);
    GameLogger::AddToLog("board " + std::to_string(gridDatasList_.size()) + GetGridDataInfoString(now));
    gridDatasList_.push_back(std::move(now));
}

void GridDataHistoryMng::CheckGridData(const Snapshot& now) const {
    constexpr int kMostChanges = 3;
    const Snapshot& before = gridDatasList_.back();
    int changes = 0;
    std::string differences;
    for (std::size_t i = 0; i < now.size(); ++i) {
        if (now[i] == before[i]) continue;
        ++changes;
        const int height = grid_.board.Height();
        differences += "\n[" + std::to_string(int(i) / height) + "," + std::to_string(int(i) % height) +
                       "]: " + std::to_string(before[i]) + " -> " + std::to_string(now[i]);
    }
    if (changes > kMostChanges)
        GameLogger::AddWarningToLog(std::to_string(changes) + " cells have changed at once" + differences);
    else
        GameLogger::AddToLog("changed" + differences);
}

std::string GridDataHistoryMng::GetGridDataInfoString(const Snapshot& cells) const {
    std::string text;
    for (int y = grid_.board.Height() - 1; y >= 0; --y)
        for (int x = grid_.board.Width() - 1; x >= 0; --x)
            text += (x == grid_.board.Width() - 1 ? "\n" : " ") + std::to_string(cells[x * grid_.board.Height() + y]);
    return text;
}

}  // namespace grid3d
