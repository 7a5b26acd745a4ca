#include "games/pipes_oneline/pipes/levels/Likeness.h"

#include "games/pipes_oneline/pipes/levels/Board.h"

namespace Pipes {

std::vector<int> LikenessOf(const Level& level) {
    Level solved = level;
    for (Cell& cell : solved.cells) cell.quarters = 0;
    const Board board(solved);
    std::vector<int> least;
    for (const int mirror : {0, 1, 2, 3}) {
        std::vector<int> seen;
        for (const Path& path : level.paths) {
            for (const int cell : board.WayOf(path)) {
                const int x = cell % level.columns, y = cell / level.columns;
                seen.push_back((mirror & 1 ? level.columns - 1 - x : x) +
                               level.columns * (mirror & 2 ? level.rows - 1 - y : y));
            }
            seen.push_back(-1);
        }
        if (least.empty() || seen < least) least = seen;
    }
    return least;
}

}  // namespace Pipes
