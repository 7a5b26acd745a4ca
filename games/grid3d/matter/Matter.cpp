#include "games/grid3d/matter/Matter.h"

#include "games/grid3d/matter/MeltableManager.h"
#include "games/grid3d/matter/TemperaturePlayer.h"

namespace grid3d {

void AddMatter(GridMng& grid) {
    auto& meltables = grid.Add<MeltableManager>();
    grid.Add<TemperaturePlayer>(meltables);
}

}  // namespace grid3d
