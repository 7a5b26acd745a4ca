#pragma once

#include <vector>

#include "engine/core/Signal.h"

namespace grid3d {

class Board;
class GridDataInterpreter;
class ObjInfo;

/// Wood that light has hit burns down to ash, which is in nobody's way.
class WoodDestruction final {
public:
    engine::Signal<ObjInfo&> OnBurnFinish;

    /// Both live longer than this.
    WoodDestruction(Board& board, GridDataInterpreter& rules);

    void Update(float seconds);

    /// From 0, untouched, to 1, ash.
    float Burnt(const ObjInfo& wood) const;
    /// Meanwhile nothing can be selected.
    bool IsBurning() const;

private:
    struct Wood {
        ObjInfo* object;
        float burnt = 0;
    };

    GridDataInterpreter& rules_;
    std::vector<Wood> wood_;
};

}  // namespace grid3d
