#pragma once

namespace grid3d {

class GridMng;

/// Ice that melts and freezes, and the robot's warmth.
void AddMatter(GridMng& grid);

}  // namespace grid3d
