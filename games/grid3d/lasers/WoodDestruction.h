#pragma once

#include <vector>

#include "games/grid3d/board/GridMng.h"

namespace grid3d {

/// Wood that light has hit burns down to ash, which is in nobody's way. Until then taps on the board do nothing.
class WoodDestruction final : public BoardPart {
public:
    explicit WoodDestruction(GridMng& grid) : grid_(grid) {}

    void BurnObject(ObjInfo& wood);

    void Update(float seconds) override;
    void Show(std::vector<engine::PlacedPiece>& pieces) const override;
    bool HoldsTaps() const override { return !fires_.empty(); }

private:
    struct Fire {
        ObjInfo* wood;
        float seconds = 0;
    };

    GridMng& grid_;
    std::vector<Fire> fires_;
};

}  // namespace grid3d
