#pragma once

#include <vector>

#include "games/grid3d/level/Cell.h"

namespace grid3d {

class GridDataInterpreter;
class ObjInfo;

/// The shortest way for something on the board, from its own cell to the end, both included. It goes straight through
/// gates and never turns in one. Among ways of the same length it is always the same. Empty when there is none.
std::vector<Cell> FindPath(const GridDataInterpreter& rules, const ObjInfo& moving, Cell end);

}  // namespace grid3d
