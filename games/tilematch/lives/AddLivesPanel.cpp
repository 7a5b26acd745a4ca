#include "games/tilematch/lives/AddLivesPanel.h"

#include "engine/core/World.h"
#include "games/tilematch/coins/UICurrencyButton.h"
#include "games/tilematch/lives/LivesManager.h"
#include "games/tilematch/save/SaveController.h"
#include "ui/BackKey.h"
#include "ui/Buttons.h"
#include "ui/Labels.h"
#include "ui/Panels.h"
#include "ui/Picture.h"
#include "ui/ToastMessage.h"

namespace tilematch {
using namespace engine;
namespace {

std::vector<Ref<Picture>> AddHearts(Object& sheet) {
    Row& row = ui::AddRow(sheet, "Hearts", 16);
    std::vector<Ref<Picture>> hearts;
    for (int i = 0; i < LivesManager::maxLivesCount; ++i)
        hearts.push_back(ui::Picture(row, "ui/heart", {.box = {96, 96}}));
    return hearts;
}

}  // namespace

void AddLivesPanel::StartInfiniteLives() {
    LivesManager(GetWorld().System<SaveController>()).StartInfiniteLives();
    GetWorld().System<ui::ToastMessage>().ShowToast("TileMatch.HeartsAreFree");
    panel->Close();
}

Routine<> AddLivesPanel::CountDown() {
    const LivesManager lives(GetWorld().System<SaveController>());
    const bool hadNone = lives.Lives() == 0;
    while (hadNone ? lives.Lives() == 0 : !lives.IsMaxLives()) {
        for (int i = 0; i < int(hearts.size()); ++i)
            hearts[std::size_t(i)]->SetColor(i < lives.Lives() ? ui::color::berry : ui::color::line);
        timeText->SetText(LivesManager::FormatTimespan(lives.UntilNextLife()));
        co_await RealSeconds(0.25);
    }
    panel->Close();
}

ui::Popup& MakeAddLivesPanel(Object& page) {
    ui::Popup& popup = ui::MakePopup(page, {.name = "AddLives", .title = "TileMatch.HeartsRest"});
    Object& sheet = *popup.sheet;
    AddLivesPanel& panel = popup.GetObject().Add<AddLivesPanel>();
    panel.panel = popup;
    panel.hearts = AddHearts(sheet);
    const auto row = [&](const char* text) -> Row& {
        Row& line = ui::ListRow(sheet, {.text = text});
        line.GetTransform().SetSize({752, 148});
        return line;
    };
    panel.timeText = ui::Text(row("TileMatch.NextHeart"), {.name = "Time",
                                                           .size = ui::size::heading,
                                                           .font = ui::FontType::Black,
                                                           .color = ui::color::berry,
                                                           .wrap = false,
                                                           .direction = TextDirection::LeftToRight});
    AddCurrencyButton(row("TileMatch.HeartsForAnHour"), "BuyHearts", AddLivesPanel::kPrice,
                      [&panel] { panel.StartInfiniteLives(); });
    ui::Button(
        sheet,
        {.name = "CloseLives", .text = "Errors.Okay", .tone = ui::tone::go, .onClick = [&popup] { popup.Close(); }})
        .GetObject()
        .Add<ui::BackKey>();
    return popup;
}

}  // namespace tilematch
