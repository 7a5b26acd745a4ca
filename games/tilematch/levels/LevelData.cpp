#include "games/tilematch/levels/LevelData.h"

#include <algorithm>

namespace tilematch {

int Layer::GetAmountOfFilledCells() const { return int(std::ranges::count_if(cells, &CellData::IsFilled)); }

int LevelData::GetAmountOfFilledCells() const {
    int filled = 0;
    for (const Layer& layer : layers) filled += layer.GetAmountOfFilledCells();
    return filled;
}

}  // namespace tilematch
