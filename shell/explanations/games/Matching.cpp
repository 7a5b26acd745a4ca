#include "shell/explanations/games/Matching.h"

#include <algorithm>
#include <utility>

#include "engine/widgets/Button.h"
#include "shell/explanations/games/AnswerTile.h"

namespace shell {

void Matching::AddPair(AnswerTile& left, AnswerTile& right) {
    const int pair = int(cells_.size()) / 2;
    for (AnswerTile* tile : {&left, &right}) {
        Cell& cell = *cells_.emplace_back(std::make_unique<Cell>(Cell{*tile, pair, tile == &left}));
        tile->button->onClick.Add(*this, [this, &cell] { SelectButton(cell); });
    }
}

void Matching::SelectButton(Cell& cell) {
    if (!CanInteract() || cell.isMatched || selected_ == &cell) return;
    if (selected_ && selected_->isLeft != cell.isLeft) return DetermineMatch(*std::exchange(selected_, nullptr), cell);
    if (selected_) selected_->tile->ShowPlain();
    selected_ = &cell;
    cell.tile->ShowSelected();
}

void Matching::DetermineMatch(Cell& first, Cell& second) {
    const bool belongTogether = first.pair == second.pair;
    for (Cell* cell : {&first, &second}) {
        cell->isMatched = belongTogether;
        if (belongTogether) {
            cell->tile->ShowPair(cell->pair);
        } else {
            cell->tile->ShowPlain();
            cell->tile->ShowWrong();
        }
    }
    if (!belongTogether) WaitFor(AnswerTile::kWrongSeconds);
    OnAnswer.Raise(belongTogether);
    if (std::ranges::all_of(cells_, [](const auto& cell) { return cell->isMatched; })) Complete();
}

}  // namespace shell
