#pragma once

#include <string_view>

#include "games/grid3d/board/GridMng.h"

namespace grid3d {

/// The robot's poses: it walks, works, wins, is stuck or hit, and blinks while it stands.
class PlayerAnimations final : public BoardPart {
public:
    explicit PlayerAnimations(GridMng& grid) : grid_(grid) {}

    void Update(float seconds) override;

private:
    std::string_view WantedPose() const;

    GridMng& grid_;
    float seconds_ = 0;
};

}  // namespace grid3d
