#include "games/grid3d/lasers/Lasers.h"

#include "games/grid3d/lasers/LaserManager.h"
#include "games/grid3d/lasers/WoodDestruction.h"

namespace grid3d {

void AddLasers(GridMng& grid) {
    auto& wood = grid.Add<WoodDestruction>();
    grid.Add<LaserManager>(wood);
}

}  // namespace grid3d
