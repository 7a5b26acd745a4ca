#include "app/scenes/gallery/Pages.h"
#include "engine/core/World.h"
#include "ui/Buttons.h"
#include "ui/Fields.h"
#include "ui/Gauges.h"
#include "ui/InputFieldSequencer.h"
#include "ui/Labels.h"
#include "ui/Panels.h"
#include "ui/ToastMessage.h"
#include "ui/movements/TweenAnimationsUI.h"

namespace app {
using namespace engine;
namespace {

void AddForm(Object& page) {
    Column& card = AddCard(page, "Form");
    World& world = page.GetWorld();
    auto& sequencer = card.GetObject().Add<ui::InputFieldSequencer>();
    sequencer.inputFields = {
        ui::TextField(card, {.name = "Name", .hint = "Gallery.Name", .width = 788}),
        ui::TextField(card, {.name = "Pet", .hint = "Gallery.Pet", .icon = "ui/heart", .width = 788}),
        ui::TextField(card,
                      {.name = "Secret", .hint = "Gallery.Secret", .icon = "ui/lock", .secret = true, .width = 788})};
    sequencer.OnFinish.Bind([&world](const auto&) { world.System<ui::ToastMessage>().ShowToast("Gallery.Toast"); });
}

void AddGauges(Object& page) {
    Column& card = AddCard(page, "Gauges");
    ui::Text(card, {.text = "Gallery.Count", .font = ui::FontType::Bold});
    engine::Slider& stars = ui::Slider(card, {.name = "Stars", .max = 4, .wholeNumbers = true, .width = 780});
    ui::ProgressBar& bar = ui::Progress(card, 780);
    ui::PageDots& dots = ui::Dots(card, 5);
    stars.onChange.Bind([&bar, &dots](float count) {
        bar.Set(count / 4);
        dots.SetPage(int(count));
    });
    Row& row = ui::AddRow(card, "Ways");
    ui::SmallButton(
        row, {.name = "All", .text = "Gallery.All", .icon = "ui/star", .tone = ui::tone::sun, .onClick = [&stars] {
                  ui::TweenAnimationsUI::SliderSlideToValue(stars, 4, 1);
              }});
    ui::SmallButton(row, {.name = "None", .text = "Gallery.None", .tone = ui::tone::calm, .onClick = [&stars] {
                              ui::TweenAnimationsUI::SliderSlideToValue(stars, 0, 1);
                          }});
}

}  // namespace

void AddFormPage(Object& page) {
    AddForm(page);
    AddGauges(page);
}

}  // namespace app
