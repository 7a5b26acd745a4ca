#pragma once

#include "games/grid3d/board/GridMng.h"

namespace grid3d {

/// Marks what is selected in the prototype with a sign above it, and counts the moves.
class SelectedObjectManager final : public BoardPart {
public:
    explicit SelectedObjectManager(GridMng& grid) : grid_(grid) {}

    void Update(float seconds) override;
    void Show(std::vector<engine::PlacedPiece>& pieces) const override;

private:
    GridMng& grid_;
    int moveCount_ = 0;
    bool isWalking_ = false;
};

}  // namespace grid3d
