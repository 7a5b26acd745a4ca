#pragma once

#include <vector>

#include "engine/core/Signal.h"
#include "games/grid3d/level/Cell.h"
#include "games/grid3d/level/GridStepDataTypeInfo.h"

namespace grid3d {

class Board;
class GridDataInterpreter;
class ObjInfo;

/// All magnets of a board. Each pulls the nearest iron or aluminium cube before it and pushes the one behind it away, as
/// far as its strength reaches.
class MagnetManager final {
public:
    static constexpr int kMaxStrength = 3;

    /// A cube is to go to the next cell. It is asked for again as long as the cube stands.
    engine::Signal<ObjInfo&, Cell> OnAttraction;

    /// Both live longer than this.
    MagnetManager(Board& board, const GridDataInterpreter& rules);

    void Update();

    /// From 1 to 3; iron feels nothing of the first.
    int Strength(const ObjInfo& magnet) const;
    void SetStrength(const ObjInfo& magnet, int strength);

private:
    struct Magnet {
        const ObjInfo* object;
        Cell cell;
        GSDT_ObjDir direction;  // in which it pulls
        int strength = 1;
        ObjInfo *pulled = nullptr, *pushed = nullptr;
    };

    /// What it holds on one side, and where that goes.
    void UpdateSide(const Magnet& magnet, ObjInfo*& held, GSDT_ObjDir side, bool pulls);

    Board& board_;
    const GridDataInterpreter& rules_;
    std::vector<Magnet> magnets_;
};

}  // namespace grid3d
