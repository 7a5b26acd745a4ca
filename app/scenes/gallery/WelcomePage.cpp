#include "app/scenes/gallery/Pages.h"
#include "engine/core/World.h"
#include "engine/widgets/Button.h"
#include "ui/Buttons.h"
#include "ui/Panels.h"
#include "ui/Popup.h"
#include "ui/Quilly.h"
#include "ui/SoundEffects.h"
#include "ui/ToastMessage.h"

namespace app {
using namespace engine;
namespace {

void AddGreeting(Object& page) {
    Object& half = AddHalf(page, "Greeting");
    ui::Quilly& quilly = ui::AddQuilly(half);
    quilly.GetTransform().SetAnchor({0, 0}).SetPosition({190, 90});
    quilly.GetObject().Add<engine::Button>().onClick.Bind(quilly, [&quilly] {
        quilly.GetWorld().System<ui::SoundEffects>().Play("ui/success");
        quilly.Hop();
        quilly.Set(quilly.GetPose() == ui::Pose::Greet ? ui::Pose::Cheer : ui::Pose::Greet);
    });
    ui::SpeechBubble(half, "Gallery.Bubble", 530).GetTransform().SetAnchor({0, 0}).SetPosition({360, 290});
}

ui::Popup& AddGift(Object& page) {
    ui::Popup& gift = ui::MakePopup(
        page, {.name = "Gift", .title = "Gallery.PopupTitle", .text = "Gallery.PopupText", .picture = "gallery/gem"});
    ui::Button(
        *gift.sheet,
        {.name = "Thanks", .text = "Gallery.Thanks", .tone = ui::tone::go, .sound = "ui/gem", .onClick = [&gift] {
             gift.Close();
         }});
    return gift;
}

}  // namespace

void AddWelcomePage(Object& page) {
    AddGreeting(page);
    World& world = page.GetWorld();
    ui::Popup& gift = AddGift(*page.Parent());

    Object& half = AddHalf(page, "Buttons");
    Column& column = half.Add<Column>();
    column.spacing = 44;
    column.along = Align::Center;
    Row& big = ui::AddRow(half, "BigButtons");
    ui::Button(big, {.name = "Play", .text = "Gallery.Play", .icon = "ui/play"});
    ui::Button(big, {.name = "Surprise", .text = "Gallery.Surprise", .tone = ui::tone::sun, .onClick = [&gift] {
                         gift.Open();
                     }});
    Row& small = ui::AddRow(half, "SmallButtons");
    ui::SmallButton(
        small, {.name = "Done", .text = "Gallery.Done", .icon = "ui/check", .tone = ui::tone::go, .onClick = [&world] {
                    world.System<ui::ToastMessage>().ShowToast("Gallery.Toast");
                }});
    ui::SmallButton(small, {.name = "Locked", .text = "Gallery.Locked", .icon = "ui/lock", .tone = ui::tone::calm})
        .SetInteractable(false);
    Row& round = ui::AddRow(half, "RoundButtons");
    ui::IconButton(round, {.name = "Back", .icon = "ui/back", .tone = ui::tone::plain, .sound = "ui/back"});
    ui::IconButton(round, {.name = "Heart", .icon = "ui/heart", .tone = ui::tone::stop});
    ui::IconButton(round, {.name = "Star", .icon = "ui/star", .tone = ui::tone::calm, .sound = "ui/star"});
    ui::IconButton(round, {.name = "Home", .icon = "ui/home", .tone = ui::tone::sun});
}

}  // namespace app
