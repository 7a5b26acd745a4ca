#include "games/tilematch/map/AddLivesPanel.h"

#include <cstdio>

#include "engine/core/World.h"
#include "games/tilematch/rules/CurrencyController.h"
#include "games/tilematch/rules/LivesManager.h"
#include "games/tilematch/save/SaveController.h"
#include "ui/Buttons.h"
#include "ui/Labels.h"

namespace tilematch {
using namespace engine;

void AddLivesPanel::OnEnable() {
    const CurrencyController coins(GetWorld().System<SaveController>());
    buyButton->GetObject().SetActive(coins.Get() >= CurrencyController::kPriceOfHearts);
    StartRoutine(CountDown());
}

void AddLivesPanel::Buy() {
    SaveController& saves = GetWorld().System<SaveController>();
    if (CurrencyController(saves).Buy(CurrencyController::kPriceOfHearts)) LivesManager(saves).StartInfiniteLives();
    panel->Close();
}

Routine<> AddLivesPanel::CountDown() {
    const LivesManager lives(GetWorld().System<SaveController>());
    while (lives.Lives() == 0) {
        const int seconds = int(lives.UntilNextLife().count());
        char text[16];
        std::snprintf(text, sizeof text, "%02d:%02d", seconds / 60, seconds % 60);
        timeText->SetText(text);
        co_await RealSeconds(0.25);
    }
    panel->Close();
}

ui::Popup& MakeAddLivesPanel(Object& page) {
    ui::Popup& popup =
        ui::MakePopup(page, {.name = "AddLives", .title = "TileMatch.HeartsRest", .text = "TileMatch.NextHeart"});
    Label& time = ui::Text(*popup.sheet, {.name = "Time",
                                          .size = 110,
                                          .font = ui::FontType::Black,
                                          .color = ui::color::berry,
                                          .align = TextAlign::Center,
                                          .wrap = false,
                                          .direction = TextDirection::LeftToRight});
    ui::Button(*popup.sheet, {.name = "CloseLives", .text = "Errors.Okay", .tone = ui::tone::go, .onClick = [&popup] {
                                  popup.Close();
                              }});
    AddLivesPanel& panel = popup.GetObject().Add<AddLivesPanel>();
    panel.panel = popup;
    panel.timeText = time;
    panel.buyButton = ui::SmallButton(*popup.sheet, {.name = "BuyHearts",
                                                     .text = "TileMatch.HeartsForCoins",
                                                     .icon = "map/coin",
                                                     .tone = ui::tone::sun,
                                                     .onClick = [&panel] { panel.Buy(); }});
    return popup;
}

}  // namespace tilematch
