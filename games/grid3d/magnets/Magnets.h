#pragma once

namespace grid3d {

class GridMng;

/// Magnets that pull and push cubes.
void AddMagnets(GridMng& grid);

}  // namespace grid3d
