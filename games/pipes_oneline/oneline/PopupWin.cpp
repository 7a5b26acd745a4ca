#include "games/pipes_oneline/oneline/PopupWin.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "games/pipes_oneline/oneline/GameManager.h"
#include "games/pipes_oneline/oneline/OneLineGameplayControl.h"
#include "ui/Corners.h"
#include "ui/Panels.h"
#include "ui/Popup.h"
#include "ui/ResultSheet.h"

namespace OneLine {
using namespace engine;

void PopupWin::OnCreate() {
    board->onNewLawn.Add(*this, [this] { SetDrawing(true); });
}

void PopupWin::SetDrawing(bool draws) {
    for (const auto& button : forDrawing) button->SetActive(draws);
    bShowBoard->SetActive(false);
}

void PopupWin::Show() {
    SetDrawing(false);
    panel->Open(1);
}

void PopupWin::HideBoard() {
    panel->popup->Close();
    bShowBoard->SetActive(true);
}

void PopupWin::ShowBoard() {
    bShowBoard->SetActive(false);
    panel->popup->Open();
}

void PopupWin::Next() {
    GameManager& game = GetWorld().System<GameManager>();
    if (game.currentLevel == game.currentGameType->LevelsCount(game.currentPackType)) return onPackDone();
    ++game.currentLevel;
    board->StartNewGame();
}

PopupWin& AddPopupWin(Object& popups, Object& page, OneLineGameplayControl& board) {
    PopupWin& win = popups.Add<PopupWin>();
    win.board = board;
    win.panel = ui::WinSheet(
        popups, {.picture = "lawn/mower-down", .missing = "ui/glow", .places = 1, .onClick = [&win] { win.onGoOn(); }});
    Object& sheet = *win.panel->popup->sheet;
    Row& answers = ui::AddRow(sheet, "Answers");
    ui::IconButton(answers,
                   {.name = "Look", .icon = "ui/eye", .tone = ui::tone::plain, .onClick = [&win] { win.HideBoard(); }});
    win.panel->button->GetObject().SetParent(&answers.GetObject());
    ui::IconButton(answers, {.name = "OtherLawn", .icon = "ui/levels", .tone = ui::tone::plain, .onClick = [&win] {
                                 win.panel->popup->Close();
                                 win.onMenu();
                             }});
    win.bShowBoard = ui::CornerButton(page, ui::Corner::BottomEnd,
                                      {.name = "ShowBoard", .icon = "ui/next", .onClick = [&win] { win.ShowBoard(); }})
                         .GetObject();
    return win;
}

}  // namespace OneLine
