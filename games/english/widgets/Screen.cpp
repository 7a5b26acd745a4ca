#include "games/english/widgets/Screen.h"

#include "engine/show/Picture.h"
#include "ui/Corners.h"
#include "ui/Picture.h"

namespace english {
using namespace engine;

Object& AddBoard(Object& screen) {
    Object& board = screen.Add("Board");
    board.GetTransform().Stretch().SetDirection(Direction::LeftToRight);
    return board;
}

void AddHint(Object& board, MinigameServices& services, std::function<void()> explain) {
    ui::CornerButton(board, ui::Corner::BottomEnd,
                     {.name = "Hint",
                      .icon = "ui/info",
                      .tone = ui::tone::sun,
                      .width = 120,
                      .sound = "",
                      .onClick = [&services, explain = std::move(explain)] {
                          services.sfx->PlaySfxBank("HintClick", "Hint button");
                          explain();
                      }});
}

}  // namespace english
