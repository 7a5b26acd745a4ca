#include "shell/tutorials/TutorialSkip.h"

#include "engine/core/World.h"
#include "shell/lessons/MiniGameBackToMainScript.h"
#include "shell/tutorials/InteractiveTutorial.h"
#include "ui/BackKey.h"
#include "ui/Corners.h"
#include "ui/Panels.h"
#include "ui/Popup.h"

namespace shell {
using namespace engine;

void TutorialSkip::OnCreate() {
    if (auto* home = GetWorld().Find<MiniGameBackToMainScript>()) home->Hide();
}

void TutorialSkip::OnDestroy() {
    if (!GetObject().GetScene().Alive()) return;  // the child has left the game
    if (auto* home = GetWorld().Find<MiniGameBackToMainScript>()) home->Show();
}

TutorialSkip& AddTutorialSkip(Object& page, InteractiveTutorial& tutorial) {
    BuildScope building(page.GetWorld());
    Object& object = page.Add("TutorialSkip");
    object.GetTransform().Stretch();
    TutorialSkip& skip = object.Add<TutorialSkip>();
    skip.tutorial = tutorial;
    ui::Popup& popup = ui::MakePopup(object, {.name = "SkipQuestion", .title = "Tutorial.Skip"});
    skip.popup = popup;
    Object& answers = ui::AddRow(*popup.sheet, "Answers");
    ui::Button(answers, {.name = "SkipYes", .text = "Tutorial.SkipYes", .tone = ui::tone::plain, .onClick = [&skip] {
                             skip.popup->Close();
                             if (skip.tutorial) skip.tutorial->AutoComplete();
                         }});
    ui::Button(
        answers,
        {.name = "SkipNo", .text = "Tutorial.SkipNo", .tone = ui::tone::go, .onClick = [&popup] { popup.Close(); }})
        .GetObject()
        .Add<ui::BackKey>();
    ui::CornerButton(
        object, ui::Corner::TopStart,
        {.name = "Skip", .icon = "ui/next", .tone = ui::tone::plain, .onClick = [&popup] { popup.Open(); }})
        .GetObject()
        .Add<ui::BackKey>();
    popup.GetObject().MoveToFront();
    return skip;
}

}  // namespace shell
