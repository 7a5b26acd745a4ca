#pragma once

#include "engine/layout/Arranger.h"

namespace engine {

/// Puts the children into cells of one size, row after row.
class Grid final : public Arranger {
public:
    Vec2 cell{100, 100};
    int columns = 0;  // 0: as many as fit

    Vec2 PreferredSize(float width) const override;

private:
    int Columns(float width, int items) const;
    void ArrangeChildren(Vec2 room) override;
};

}  // namespace engine
