#pragma once

#include <vector>

#include "games/grid3d/matter/Meltable.h"

namespace grid3d {

class Board;
class GridDataInterpreter;

/// All ice and water of a board. What melts leaves its cell, so that one can walk there or fall in; what freezes in a
/// hole carries again.
class MeltableManager final {
public:
    /// Both live longer than this.
    MeltableManager(Board& board, GridDataInterpreter& rules);

    /// The robot has this temperature until the next update. It reaches the four cells beside it.
    void HandleTemperature(int degrees);
    void Update(float seconds);

    const std::vector<Meltable>& Meltables() const { return meltables_; }

private:
    void UpdateCell(Meltable& meltable);

    Board& board_;
    GridDataInterpreter& rules_;
    std::vector<Meltable> meltables_;
};

}  // namespace grid3d
