#include "games/grid3d/prototype/Prototype.h"

#include "games/grid3d/board/GridDataHistoryMng.h"
#include "games/grid3d/prototype/MagnetLogic.h"
#include "games/grid3d/prototype/SelectedObjectManager.h"

namespace grid3d {

void AddPrototype(GridMng& grid) {
    grid.Add<MagnetLogic>();
    grid.Add<SelectedObjectManager>();
    grid.Add<GridDataHistoryMng>();
}

}  // namespace grid3d
