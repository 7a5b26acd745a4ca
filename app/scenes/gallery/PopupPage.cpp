#include "app/scenes/gallery/Pages.h"
#include "engine/core/World.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "foundation/links/LinksController.h"
#include "foundation/links/MailOpener.h"
#include "foundation/popups/GenericPopups.h"
#include "shell/introduction/Introduction.h"
#include "ui/Buttons.h"
#include "ui/Labels.h"
#include "ui/Language.h"
#include "ui/Panels.h"
#include "ui/TextLinkOpener.h"
#include "ui/WhatsInItPopUpScript.h"
#include "ui/scenery/BuddyPreview.h"

namespace app {
using namespace engine;
namespace {

void AddWaysOut(Object& page) {
    Column& card = AddCard(page, "WaysOut");
    ui::WhatsInItPopUpScript& introduction = shell::AddIntroduction(*page.Parent());
    introduction.OnExit.Bind(introduction, &ui::WhatsInItPopUpScript::Hide);
    ui::SmallButton(card,
                    {.name = "WhatsInIt", .text = "Gallery.WhatsInIt", .icon = "ui/info", .onClick = [&introduction] {
                         introduction.Show();
                     }});
    ui::Text(card, {.name = "Links", .text = "Gallery.Links", .align = TextAlign::Center})
        .GetObject()
        .Add<ui::TextLinkOpener>();
    auto& links = card.GetObject().Add<foundation::LinksController>();
    Row& row = ui::AddRow(card, "Ways");
    ui::SmallButton(
        row,
        {.name = "Privacy", .text = "Gallery.Privacy", .icon = "ui/lock", .tone = ui::tone::calm, .onClick = [&links] {
             links.OnOpenPrivacyPolicy();
         }});
    ui::SmallButton(
        row,
        {.name = "Mail", .text = "Gallery.Mail", .tone = ui::tone::calm, .onClick = &foundation::MailOpener::OpenMail});
}

/// A buddy in its circle, with a bubble that grows with what it says.
ui::BuddyPreview& AddPreview(Object& half) {
    Object& circle = AddPicture(half, "ui/circle", 260);
    circle.Get<Picture>()->SetColor(ui::color::sun);
    circle.GetTransform().SetAnchor({0, 0}).SetPosition({150, 260});
    Object& buddy = AddPicture(circle, "gallery/panda", 210);

    Object& box = half.Add("TextBox");
    box.GetTransform().SetAnchor({0, 0}).SetPivot({0, 0}).SetPosition({240, 380}).SetSize({300, 192});
    Picture& bubble = box.Add<Picture>();
    bubble.SetMode(Picture::Mode::Sliced).SetSprite("ui/bubble").mirrorsWithReading = true;
    Label& words = ui::Text(box, {.align = TextAlign::Center});
    words.GetTransform().SetPosition({0, 18});

    auto& preview = half.Add<ui::BuddyPreview>();
    preview.circle = circle;
    preview.textBox = box;
    preview.messageText = words;
    preview.buddy = buddy.Get<Picture>();
    preview.thingsToFlip = {buddy};
    preview.baseBubbleSize = {112, 132};
    return preview;
}

void AddBuddy(Object& page) {
    Object& half = AddHalf(page, "Buddy");
    ui::BuddyPreview& preview = AddPreview(half);
    const auto say = [&preview, next = 0]() mutable {
        const char* words[]{"Gallery.BuddyHello", "Gallery.BuddyAsk", "Gallery.BuddyBye"};
        preview.SetText(preview.GetWorld().System<ui::Language>().TextOf(words[next++ % 3]));
    };
    Row& row = ui::AddRow(half, "Ways");
    row.GetTransform().SetAnchor({0.5f, 0}).SetPosition({0, 64});
    ui::SmallButton(row,
                    {.name = "Say", .text = "Gallery.Say", .icon = "ui/play", .tone = ui::tone::go, .onClick = say})
        .Click();
    ui::SmallButton(
        row,
        {.name = "Flip", .text = "Gallery.Flip", .icon = "ui/refresh", .tone = ui::tone::calm, .onClick = [&preview] {
             preview.Flip();
         }});
}

}  // namespace

void AddPopupPage(Object& page) {
    AddWaysOut(page);
    AddBuddy(page);
    foundation::AddGenericPopup(page, "DailyPuzzle").GetObject().Add<LayoutItem>().ignored = true;
}

}  // namespace app
