#pragma once

#include <vector>

#include "shell/explanations/games/MicroGame.h"

namespace shell {

class AnswerTile;

/// Two columns whose tiles belong together in pairs. One is chosen, then its partner on the other side.
class Matching final : public MicroGame {
public:
    void AddPair(AnswerTile& left, AnswerTile& right);

private:
    struct Cell {
        engine::Ref<AnswerTile> tile;
        int pair = 0;
        bool isLeft = false, isMatched = false;
    };
    void SelectButton(Cell& cell);
    void DetermineMatch(Cell& first, Cell& second);

    std::vector<std::unique_ptr<Cell>> cells_;
    Cell* selected_ = nullptr;
};

}  // namespace shell
