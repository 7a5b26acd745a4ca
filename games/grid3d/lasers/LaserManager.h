#pragma once

#include <vector>

#include "engine/core/Signal.h"
#include "games/grid3d/level/Cell.h"
#include "games/grid3d/level/GridStepDataTypeInfo.h"

namespace grid3d {

class Board;
class ObjInfo;
struct BoardNode;
struct NotifCenter;

/// A straight piece of light, from a laser or a mirror to what stops it.
struct LaserBeam {
    Cell start;
    GSDT_ObjDir direction;
    int length = 0;          // free cells on its way
    ObjInfo* hit = nullptr;  // nothing at the edge of the board

    bool operator==(const LaserBeam&) const = default;
};

/// All light on the board. Whatever stands in its way stops it; mirrors send it on.
class LaserManager final {
public:
    /// Light has reached something that it didn't reach before.
    engine::Signal<ObjInfo&> OnLaserHit;

    /// Both live longer than this.
    LaserManager(Board& board, NotifCenter& notifications);

    /// To be called after things have moved, melted or burnt.
    void Update();

    const std::vector<LaserBeam>& Beams() const { return beams_; }
    bool IsActivated(const ObjInfo& receiver) const;

private:
    void Shine(Cell start, GSDT_ObjDir direction);
    void UpdateReceivers();

    Board& board_;
    NotifCenter& notifications_;
    std::vector<const BoardNode*> exits_, receivers_;
    std::vector<LaserBeam> beams_;
    std::vector<const ObjInfo*> activated_;
};

}  // namespace grid3d
