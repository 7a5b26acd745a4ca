#include "shell/doors/OutOfAppExplanation.h"

#include "engine/core/World.h"
#include "engine/show/Label.h"
#include "shell/speech/TTSButton.h"
#include "ui/BackKey.h"
#include "ui/Buttons.h"
#include "ui/Labels.h"
#include "ui/Page.h"
#include "ui/Panels.h"
#include "ui/Popup.h"

namespace shell {
using namespace engine;
using ui::Pose;
namespace {

OutOfAppExplanation& AddExplanation(Object& page, const std::string& code, const std::vector<std::string>& texts) {
    ui::Popup& popup = ui::MakePopup(page, {.name = "Door." + code});
    OutOfAppExplanation& explanation = page.Add("Explanation").Add<OutOfAppExplanation>();
    explanation.outOfAppEventID = code;
    explanation.popup = popup;
    Object& sheet = *popup.sheet;
    sheet.GetTransform().SetPosition({0, -180});
    explanation.buddy = ui::StandOn(sheet, 400);
    for (const std::string& text : texts)
        explanation.pages.push_back(
            ui::Text(sheet, {.text = text, .size = 60, .align = TextAlign::Center}).GetObject());
    explanation.reader = AddTTSToCorner(sheet, *explanation.pages.front()->Get<Label>());

    Object& answers = ui::AddRow(sheet, "Answers");
    ui::IconButton(answers, {.name = "Stay",
                             .icon = "ui/close",
                             .tone = ui::tone::plain,
                             .onClick = [&explanation] { explanation.Answer(false); }})
        .GetObject()
        .Add<ui::BackKey>();
    explanation.advanceButton = ui::IconButton(answers, {.name = "Advance",
                                                         .icon = "ui/next",
                                                         .tone = ui::tone::plain,
                                                         .onClick = [&explanation] { explanation.AdvancePages(); }})
                                    .GetObject();
    ui::Button(answers, {.name = "GoOut", .text = "Door.GoOut", .tone = ui::tone::go, .onClick = [&explanation] {
                             explanation.Answer(true);
                         }});
    return explanation;
}

}  // namespace

void OutOfAppExplanation::Show() {
    popup->Open();
    ShowPage(0);
}

void OutOfAppExplanation::ShowPage(std::size_t page) {
    static constexpr Pose kPoses[] = {Pose::Greet, Pose::Show};
    currentPage_ = std::min(page, pages.size() - 1);
    for (std::size_t i = 0; i < pages.size(); ++i) pages[i]->SetActive(i == currentPage_);
    reader->Read(*pages[currentPage_]->Get<Label>());
    advanceButton->SetActive(currentPage_ + 1 < pages.size());
    buddy->Set(kPoses[currentPage_ % std::size(kPoses)]);
}

void OutOfAppExplanation::Answer(bool goesOn) {
    popup->Close();
    OnContinueToOOA.Raise(goesOn);
}

void BuildDoorExplanations(Scene& scene) {
    constexpr int kOverHub = 15;
    Object& page = ui::Page(scene, "DoorExplanations", Canvas::kLandscape, kOverHub);
    AddExplanation(page, "talecraft", {"Door.Talecraft.1", "Door.Talecraft.2"});
    AddExplanation(page, "lorewell", {"Door.Lorewell.1", "Door.Lorewell.2"});
}

}  // namespace shell
