#include "shell/explanations/games/PickAnswer.h"

#include "engine/widgets/Button.h"
#include "shell/explanations/games/AnswerTile.h"

namespace shell {

void PickAnswer::Add(AnswerTile& tile, bool right, const std::string& burst) {
    tile.button->onClick.Add(*this, [=, this, &tile] { Choose(tile, right, burst); });
}

void PickAnswer::Choose(AnswerTile& tile, bool right, const std::string& burst) {
    if (!CanInteract()) return;
    if (right) {
        tile.ShowRight(burst);
    } else {
        tile.ShowWrong();
        WaitFor(AnswerTile::kWrongSeconds);
    }
    OnAnswer.Raise(right);
    if (right) Complete();
}

}  // namespace shell
