#include "ui/Popup.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"
#include "engine/show/Group.h"
#include "engine/show/Picture.h"
#include "ui/Labels.h"
#include "ui/SoundEffects.h"

namespace ui {
using namespace engine;

void Popup::Open() {
    if (open_) return;
    open_ = true;
    movement_.Stop();
    GetObject().SetActive(true);
    GetObject().MoveToFront();
    GetWorld().System<SoundEffects>().Play("ui/popup-open");
    Picture& dark = *shade->Get<Picture>();
    dark.SetAlpha(0);
    sheet->GetTransform().SetScale(0.6f);
    movement_ = Sequence(*this).Append(Fade(dark, 0.5f, 0.2)).Join(Scale(*sheet, 1, 0.35).SetEase(Ease::OutBack));
}

void Popup::Close() {
    if (!open_) return;
    open_ = false;
    movement_.Stop();
    GetWorld().System<SoundEffects>().Play("ui/popup-close");
    movement_ = Sequence(*this)
                    .Append(Fade(*shade->Get<Picture>(), 0, 0.2))
                    .Join(Scale(*sheet, 0, 0.2).SetEase(Ease::InBack))
                    .Call([this] {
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
    Text(sheet, {.name = "Title",
                 .text = options.title,
                 .size = size::heading,
                 .font = FontType::Black,
                 .align = TextAlign::Center});
    if (!options.text.empty()) Text(sheet, {.text = options.text, .align = TextAlign::Center});

    Popup& popup = object.Add<Popup>();
    popup.shade = shade;
    popup.sheet = sheet;
    object.SetActive(false);
    return popup;
}

void ShowToast(Object& page, const std::string& text, double seconds) {
    Object* toast = nullptr;
    {
        BuildScope building(page.GetWorld());
        toast = &page.Add("Toast");
        toast->GetTransform().SetAnchor({0.5f, 0}).SetPosition({0, 60}).SetSize({112, 112});
        toast->Add<Group>().SetAlpha(0);
        Picture& face = toast->Add<Picture>();
        face.SetMode(Picture::Mode::Sliced).SetSprite("ui/toast").touchable = false;
        Row& row = toast->Add<Row>();
        row.margins = {56, 0, 56, 0};
        row.fitWidth = true;
        row.along = Align::Center;
        Text(*toast, {.text = text, .font = FontType::Bold, .color = color::paper, .wrap = false});
    }
    Group& group = *toast->Get<Group>();
    Sequence(*toast)
        .Append(Fade(group, 1, 0.25))
        .Join(Move(*toast, {0, 160}, 0.35).SetEase(Ease::OutBack))
        .Wait(seconds)
        .Append(Fade(group, 0, 0.3))
        .Call([toast] { toast->Destroy(); });
}

}  // namespace ui
