#include "ui/ResultSheet.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/motion/Moves.h"
#include "ui/Buttons.h"
#include "ui/Celebration.h"
#include "ui/Labels.h"
#include "ui/Panels.h"
#include "ui/Picture.h"
#include "ui/Popup.h"
#include "ui/SoundEffects.h"
#include "ui/movements/ButtonCTAAnimationScript.h"
#include "ui/movements/TweenAnimationsUI.h"

namespace ui {
using namespace engine;
namespace {

constexpr float kQuilly = 390;

struct Mood {
    Pose pose;
    const char *name, *title, *button, *buttonText, *icon;
    Tone tone;
};
constexpr Mood kWon{Pose::Cheer, "WinSheet", "Game.Won", "GoOn", "Game.GoOn", "ui/next", tone::go};
constexpr Mood kLost{Pose::Greet, "LoseSheet", "Game.Lost", "OnceMore", "Game.OnceMore", "ui/refresh", tone::main};

void AddEarned(Object& parent, ResultSheet& result, const ResultOptions& options) {
    Row& row = AddRow(parent, "Earned", 24);
    if (options.places == 0) {
        Picture(row, options.picture, {.box = {120, 120}});
        result.number = Text(row, {.name = "Number", .size = 110, .font = FontType::Black, .wrap = false});
        return;
    }
    for (int i = 0; i < options.places; ++i) {
        Object& place = Picture(row, options.missing, {.name = "Place", .box = {132, 132}});
        result.earned.push_back(Picture(place, options.picture, {.name = "Earned", .box = {132, 132}}).GetObject());
    }
}

ResultSheet& Make(Object& page, const Mood& mood, const ResultOptions& options) {
    BuildScope building(page.GetWorld());
    Popup& popup = MakePopup(page, {.name = options.name.empty() ? mood.name : options.name,
                                    .title = options.title.empty() ? mood.title : options.title});
    Object& sheet = *popup.sheet;
    sheet.GetTransform().SetPosition({0, -kQuilly / 2});
    ResultSheet& result = popup.GetObject().Add<ResultSheet>();
    result.popup = popup;
    result.pose = mood.pose;
    if (!options.picture.empty()) AddEarned(sheet, result, options);
    result.button = Button(sheet, {.name = mood.button,
                                   .text = mood.buttonText,
                                   .icon = mood.icon,
                                   .tone = mood.tone,
                                   .onClick = [&popup, onClick = options.onClick] {
                                       popup.Close();
                                       if (onClick) onClick();
                                   }});
    result.quilly = StandOn(sheet, kQuilly);
    return result;
}

}  // namespace

void ResultSheet::Open(int howMany) {
    if (number) number->SetText("0");
    for (const auto& star : earned) star->GetTransform().SetScale(0);
    quilly->Set(Pose::Stand);
    popup->OpenByItself();
    StartRoutine(Tell(howMany));
}

Routine<> ResultSheet::Tell(int howMany) {
    co_await Seconds(0.25);
    quilly->Set(pose);
    if (number) TweenAnimationsUI::TextNumberMoveToValue(*number, 0, howMany, 0.5);
    for (int i = 0; i < std::min(howMany, int(earned.size())); ++i) {
        Scale(*earned[std::size_t(i)], 1, 0.3).SetEase(Ease::OutBack);
        GetWorld().System<SoundEffects>().Play("ui/star");
        co_await Seconds(0.25);
    }
}

ResultSheet& WinSheet(Object& page, const ResultOptions& options) {
    BuildScope building(page.GetWorld());
    ResultSheet& result = Make(page, kWon, options);
    result.popup->darkness = 0.5f;
    result.popup->sound = "ui/success";
    Object& behind = Celebration(*result.popup);
    behind.SetSiblingIndex(1);  // between the shade and the sheet
    behind.GetTransform().SetPosition({0, 100});
    return result;
}

ResultSheet& LoseSheet(Object& page, const ResultOptions& options) { return Make(page, kLost, options); }

Object& GoOnSign(Object& parent, std::function<void()> onClick) {
    BuildScope building(parent.GetWorld());
    Object& place = parent.Add("GoOnSign");
    place.GetTransform().SetSize({168, 168});
    place.Add<ButtonCTAAnimationScript>().useDifferentRatios = true;
    IconButton(place, {.name = "GoOn", .icon = "ui/next", .tone = tone::go, .onClick = std::move(onClick)});
    return place;
}

}  // namespace ui
