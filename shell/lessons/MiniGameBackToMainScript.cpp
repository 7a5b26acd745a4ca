#include "shell/lessons/MiniGameBackToMainScript.h"

#include "engine/core/World.h"
#include "engine/show/Label.h"
#include "shell/speech/TTSButton.h"
#include "ui/BackKey.h"
#include "ui/Corners.h"
#include "ui/Page.h"
#include "ui/Panels.h"
#include "ui/Popup.h"

namespace shell {
using namespace engine;

void AddPlayOnButton(Object& parent, ui::Popup& popup, const std::string& name) {
    ui::Button(parent, {.name = name,
                        .text = "Game.LeaveNo",
                        .icon = "ui/play",
                        .tone = ui::tone::go,
                        .onClick = [&popup] { popup.Close(); }})
        .GetObject()
        .Add<ui::BackKey>();
}

ui::Popup& MakeLeaveQuestion(Object& page, const std::string& question, std::function<void()> onLeave) {
    BuildScope building(page.GetWorld());
    ui::Popup& popup = ui::MakePopup(page, {.name = "LeaveGame", .title = question});
    AddTTSToCorner(*popup.sheet, popup.Title());
    Object& answers = ui::AddRow(*popup.sheet, "Answers");
    ui::IconButton(answers, {.name = "LeaveYes",
                             .icon = "ui/home",
                             .tone = ui::tone::plain,
                             .onClick = [&popup, onLeave = std::move(onLeave)] {
                                 popup.Close();
                                 onLeave();
                             }});
    AddPlayOnButton(answers, popup, "LeaveNo");
    return popup;
}

void MiniGameBackToMainScript::Show() { button->SetActive(true); }

void MiniGameBackToMainScript::Hide() {
    button->SetActive(false);
    exitPopup->Close();
}

bool MiniGameBackToMainScript::IsAsking() const { return exitPopup->IsOpen(); }

MiniGameBackToMainScript& BuildHomeButton(Scene& scene, const std::string& question) {
    constexpr int kOverGames = 50;
    Object& page = ui::Page(scene, "HomeButton", Canvas::kLandscape, kOverGames);
    auto& home = page.Add<MiniGameBackToMainScript>();
    home.exitPopup = MakeLeaveQuestion(page, question, [&home] { home.OnMiniGameReturnToMain.Raise(); });
    Button& button =
        ui::CornerButton(page, ui::Corner::TopStart,
                         {.name = "Home", .icon = "ui/home", .onClick = [&home] { home.exitPopup->Open(); }});
    button.GetObject().Add<ui::BackKey>().isLast = true;
    home.button = button.GetObject();
    home.exitPopup->GetObject().MoveToFront();
    return home;
}

}  // namespace shell
