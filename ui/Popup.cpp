#include "ui/Popup.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/motion/Moves.h"
#include "engine/show/Picture.h"
#include "ui/Labels.h"
#include "ui/SoundEffects.h"
#include "ui/movements/PopupsCloseAnimation.h"
#include "ui/movements/PopupsPunchAnimation.h"

namespace ui {
using namespace engine;

void Popup::Open() {
    if (open_) return;
    open_ = true;
    movement_.Stop();
    GetObject().SetActive(false);  // when it was about to close: all of it begins anew
    GetObject().SetActive(true);
    GetObject().MoveToFront();
    GetWorld().System<SoundEffects>().Play("ui/popup-open");
    Picture& dark = *shade->Get<Picture>();
    dark.SetAlpha(0);
    movement_ = Fade(dark, 0.5f, 0.2);
}

void Popup::Close() {
    if (!open_) return;
    open_ = false;
    movement_.Stop();
    GetWorld().System<SoundEffects>().Play("ui/popup-close");
    movement_ = GetObject().Get<PopupsCloseAnimation>()->StartAnimation([this] {
        GetObject().SetActive(false);
        onClosed.Raise();
    });
}

Popup& MakePopup(Object& page, const PopupOptions& options) {
    BuildScope building(page.GetWorld());
    Object& object = page.Add(options.name);
    object.GetTransform().Stretch();
    Object& shade = object.Add("Shade");
    shade.GetTransform().Stretch();
    shade.Add<Picture>().SetColor(color::ink.WithAlpha(0.5f));

    Object& sheet = object.Add("Sheet");
    sheet.GetTransform().SetSize({880, 100});
    sheet.Add<Picture>().SetMode(Picture::Mode::Sliced).SetSprite("ui/popup");
    Column& column = sheet.Add<Column>();
    column.margins = {80, 90, 80, 80};
    column.spacing = 40;
    column.fitHeight = true;
    if (!options.picture.empty()) sheet.Add("Picture").Add<Picture>().SetSprite(options.picture).touchable = false;
    if (!options.title.empty())
        Text(sheet, {.name = "Title",
                     .text = options.title,
                     .size = size::heading,
                     .font = FontType::Black,
                     .align = TextAlign::Center});
    if (!options.text.empty()) Text(sheet, {.text = options.text, .align = TextAlign::Center});

    sheet.Add<PopupsPunchAnimation>();
    PopupsCloseAnimation& closing = object.Add<PopupsCloseAnimation>();
    closing.backgroundImage = shade.Get<Picture>();
    closing.popupContent = sheet;
    Popup& popup = object.Add<Popup>();
    popup.shade = shade;
    popup.sheet = sheet;
    object.SetActive(false);
    return popup;
}

}  // namespace ui
