#pragma once

namespace grid3d {

class GridMng;

/// Lasers with their light, and what it burns.
void AddLasers(GridMng& grid);

}  // namespace grid3d
