#include "accounts/family/NewChildDetailsForParentPanel.h"

#include <chrono>

#include "accounts/family/Chip.h"
#include "accounts/family/Questions.h"
#include "engine/core/Clock.h"
#include "engine/core/World.h"
#include "engine/layout/Grid.h"
#include "engine/show/Group.h"
#include "engine/show/Label.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextField.h"
#include "ui/Buttons.h"
#include "ui/Choices.h"
#include "ui/Fields.h"
#include "ui/Labels.h"
#include "ui/Popup.h"
#include "ui/SelectableElementBase.h"

namespace accounts {
using namespace engine;
namespace {

constexpr int kYoungest = 3, kOldest = 12;  // years
constexpr float kWidth = 900;

int ThisYear() {
    const auto today = std::chrono::floor<std::chrono::days>(WallClock::Now());
    return int(std::chrono::year_month_day(today).year());
}

void AddYears(Object& sheet, NewChildDetailsForParentPanel& panel) {
    Object& years = sheet.Add("Years");
    Grid& grid = years.Add<Grid>();
    grid.cell = {164, 100};
    grid.columns = 5;
    grid.spacing = 20;
    grid.fitWidth = grid.fitHeight = true;
    std::vector<ui::SelectableElementBase*> chips;
    for (int age = kYoungest; age <= kOldest; ++age) {
        const std::string year = std::to_string(ThisYear() - age);
        chips.push_back(&AddChip(years, year, year, grid.cell));
        panel.yearInput.push_back(chips.back());
    }
    ui::ChooseOnlyOne(chips);
}

}  // namespace

std::string NewChildDetailsForParentPanel::ChildName() const {
    constexpr char kWhite[] = " \t\r\n";
    const std::string& name = nameInput->Text();
    const std::size_t first = name.find_first_not_of(kWhite);
    return first == name.npos ? "" : name.substr(first, name.find_last_not_of(kWhite) - first + 1);
}

std::string NewChildDetailsForParentPanel::ChildDate() const {
    for (const auto& year : yearInput)
        if (year->Selected()) return year->GetObject().Name() + "-01-01";
    return "";
}

void NewChildDetailsForParentPanel::OnCreate() {
    nameInput->onChange.Add(*this, [this](const std::string&) { ShowState(true); });
    nameInput->onSelect.Add(*this, [this] { ShowState(true); });
    nameInput->onEndEdit.Add(*this, [this](const std::string&) { ShowState(false); });
    for (const auto& year : yearInput) year->OnSelect.Add(*this, [this] { ShowState(false); });
    nextButton->onClick.Add(*this, &NewChildDetailsForParentPanel::Confirm);
    closeButton->onClick.Add(*popup, &ui::Popup::Close);
    ShowState(false);
}

void NewChildDetailsForParentPanel::ShowState(bool typing) {
    closeButton->SetInteractable(!typing);
    nextButton->SetInteractable(!typing && !ChildName().empty() && !ChildDate().empty());
}

void NewChildDetailsForParentPanel::Confirm() {
    ui::ShowFault(*nameInput, "");
    popup->sheet->Get<Group>()->interactive = false;
    OnNextClick.Raise(ChildName(), ChildDate());
}

void NewChildDetailsForParentPanel::ShowFailure() {
    popup->sheet->Get<Group>()->interactive = true;
    ui::ShowFault(*nameInput, "Children.Failed");
}

NewChildDetailsForParentPanel& OpenNewChildDetails(Object& page) {
    NewChildDetailsForParentPanel* panel = nullptr;
    {
        BuildScope building(page.GetWorld());
        ui::Popup& popup = ui::MakePopup(page, {.name = "NewChild", .title = "NewChild.Title"});
        popup.onClosed.Bind([&popup] { popup.GetObject().Destroy(); });
        Object& sheet = *popup.sheet;
        sheet.GetTransform().SetSize({kWidth + 128, 100});
        panel = &popup.GetObject().Add<NewChildDetailsForParentPanel>();
        panel->popup = popup;
        panel->nameInput = ui::TextField(sheet, {.name = "ChildName", .hint = "NewChild.Name", .width = kWidth});
        ui::Text(sheet, {.text = "NewChild.Year", .font = ui::FontType::Bold, .align = TextAlign::Center});
        AddYears(sheet, *panel);
        Object& ways = AddAnswerRow(sheet);
        panel->closeButton = ui::Button(ways, {.name = "Cancel", .text = "Settings.Cancel", .tone = ui::tone::plain});
        panel->nextButton =
            ui::Button(ways, {.name = "Add", .text = "NewChild.Add", .icon = "ui/check", .tone = ui::tone::go});
    }
    panel->popup->Open();
    return *panel;
}

}  // namespace accounts
