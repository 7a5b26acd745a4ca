#pragma once

namespace grid3d {

class GridMng;

/// What only boards of the prototype have: its magnets, its signs, and a log for whoever tries things out.
void AddPrototype(GridMng& grid);

}  // namespace grid3d
