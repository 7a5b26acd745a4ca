#pragma once

#include <vector>

#include "games/grid3d/level/Cell.h"

namespace grid3d {

class GridDataInterpreter;
class ObjInfo;

/// The shortest way for something on the board, from its own cell to the end, both included. It goes straight through
/// gates and never turns in one, and into a door only from the side where it faces. Among ways of the same length it is
/// always the same. Empty when there is none.
std::vector<Cell> FindPath(const GridDataInterpreter& rules, const ObjInfo& moving, Cell end);

/// Whether it could go from this cell of the board to the one beside it.
bool CanStep(const GridDataInterpreter& rules, const ObjInfo& moving, Cell from, Cell to);

}  // namespace grid3d
