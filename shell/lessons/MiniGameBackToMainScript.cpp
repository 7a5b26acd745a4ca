#include "shell/lessons/MiniGameBackToMainScript.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "ui/BackKey.h"
#include "ui/Corners.h"
#include "ui/Page.h"
#include "ui/Popup.h"

namespace shell {
using namespace engine;
namespace {

ui::Popup& AddQuestion(Object& page, MiniGameBackToMainScript& home, const std::string& question) {
    ui::Popup& popup = ui::MakePopup(page, {.name = "LeaveGame", .title = question});
    Object& answers = popup.sheet->Add("Answers");
    Row& row = answers.Add<Row>();
    row.spacing = 32;
    row.fitWidth = row.fitHeight = true;
    ui::IconButton(answers,
                   {.name = "LeaveYes", .icon = "ui/home", .tone = ui::tone::plain, .onClick = [&home, &popup] {
                        popup.Close();
                        home.OnMiniGameReturnToMain.Raise();
                    }});
    ui::Button(
        answers,
        {.name = "LeaveNo", .text = "Game.LeaveNo", .icon = "ui/play", .tone = ui::tone::go, .onClick = [&popup] {
             popup.Close();
         }});
    return popup;
}

}  // namespace

void MiniGameBackToMainScript::Show() { button->SetActive(true); }

void MiniGameBackToMainScript::Hide() {
    button->SetActive(false);
    exitPopup->Close();
}

MiniGameBackToMainScript& BuildHomeButton(Scene& scene, const std::string& question) {
    constexpr int kOverGames = 50;
    Object& page = ui::Page(scene, "HomeButton", Canvas::kLandscape, kOverGames);
    auto& home = page.Add<MiniGameBackToMainScript>();
    home.exitPopup = AddQuestion(page, home, question);
    home.button = ui::CornerButton(page, ui::Corner::TopStart,
                                   {.name = "Home",
                                    .icon = "ui/home",
                                    .tone = ui::tone::plain,
                                    .onClick = [&home] { home.exitPopup->Open(); }})
                      .GetObject();
    home.button->Add<ui::BackKey>();
    home.exitPopup->GetObject().MoveToFront();
    return home;
}

}  // namespace shell
