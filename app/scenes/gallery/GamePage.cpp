#include "app/scenes/gallery/Pages.h"
#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "ui/Buttons.h"
#include "ui/Corners.h"
#include "ui/Counter.h"
#include "ui/Labels.h"
#include "ui/Panels.h"
#include "ui/ResultSheet.h"

namespace app {
using namespace engine;
namespace {

void AddSheets(Object& page, ui::Counter& stars) {
    Object& screen = *page.Parent();
    ui::ResultSheet& won = ui::WinSheet(screen, {.places = 3});
    ui::ResultSheet& counted = ui::WinSheet(screen, {.name = "CountSheet", .picture = "ui/gem"});
    ui::ResultSheet& lost = ui::LoseSheet(screen, {});

    Column& card = AddCard(page, "Sheets");
    ui::Text(card, {.text = "Gallery.HowItWent", .font = ui::FontType::Bold, .align = TextAlign::Center});
    Row& row = ui::AddRow(card, "Won");
    ui::SmallButton(row,
                    {.name = "Win", .text = "Gallery.Win", .icon = "ui/star", .tone = ui::tone::go, .onClick = [&won] {
                         won.Open(2);
                     }});
    ui::SmallButton(row, {.name = "WinGems", .text = "Gallery.WinGems", .tone = ui::tone::go, .onClick = [&counted] {
                              counted.Open(17);
                          }});
    ui::SmallButton(
        card, {.name = "Lose", .text = "Gallery.Lose", .icon = "ui/refresh", .onClick = [&lost] { lost.Open(3); }});
    ui::GoOnSign(card, [&stars] { stars.Set(stars.Number() + 1); });
}

/// Two counters, and what flies to them when it is tapped.
ui::Counter& AddTreasures(Object& page) {
    Object& half = AddHalf(page, "Treasures");
    Row& counters = ui::AddRow(half, "Counters");
    counters.GetTransform().SetPosition({0, 270});
    ui::Counter& stars = ui::AddCounter(counters, {.name = "Stars", .number = 128});
    ui::Counter& gems = ui::AddCounter(counters, {.name = "Gems", .picture = "ui/gem", .number = 24});
    const auto addTreasure = [&](const char* picture, float x, ui::Counter& counter, int count) {
        Object& treasure = AddPicture(half, picture, 260);
        treasure.GetTransform().SetPosition({x, -60});
        treasure.Add<engine::Button>().onClick.Bind(
            [&treasure, &counter, count] { ui::FlyTo(counter, treasure, count); });
    };
    addTreasure("gallery/gift", -200, stars, 5);
    addTreasure("gallery/gem", 200, gems, 1);
    return stars;
}

}  // namespace

void AddGamePage(Object& page) {
    ui::Counter& stars = AddTreasures(page);
    AddSheets(page, stars);
}

}  // namespace app
