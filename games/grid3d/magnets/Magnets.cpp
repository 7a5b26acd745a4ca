#include "games/grid3d/magnets/Magnets.h"

#include "games/grid3d/magnets/MagnetManager.h"

namespace grid3d {

void AddMagnets(GridMng& grid) { grid.Add<MagnetManager>(); }

}  // namespace grid3d
