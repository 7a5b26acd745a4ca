#include "accounts/family/Questions.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/show/Label.h"
#include "engine/widgets/Button.h"
#include "foundation/language/Translations.h"
#include "ui/BackKey.h"
#include "ui/Buttons.h"
#include "ui/Panels.h"

namespace accounts {
using namespace engine;
namespace {

ui::Popup& Make(Object& page, const Question& question) {
    BuildScope building(page.GetWorld());
    ui::Popup& popup = MakePassingPopup(page, {.name = question.name, .title = question.title, .text = question.text});
    Object& row = ui::AddRow(*popup.sheet, "Answers");
    if (question.onYes) AddCancelButton(row).onClick.Add(popup, &ui::Popup::Close);
    Button& yes = ui::Button(row, {.name = "Yes",
                                   .text = question.yes,
                                   .icon = question.icon,
                                   .tone = question.tone,
                                   .onClick = [&popup, onYes = question.onYes] {
                                       popup.Close();
                                       if (onYes) onYes();
                                   }});
    if (!question.onYes) yes.GetObject().Add<ui::BackKey>();
    return popup;
}

}  // namespace

ui::Popup& MakePassingPopup(Object& page, const ui::PopupOptions& options) {
    ui::Popup& popup = ui::MakePopup(page, options);
    popup.onClosed.Bind([&popup] { popup.GetObject().Destroy(); });
    return popup;
}

void AddCloseButton(ui::Popup& popup, std::function<void()> onClick) {
    BuildScope building(popup.GetWorld());
    Button& close = ui::IconButton(*popup.sheet, {.name = "Close",
                                                  .icon = "ui/close",
                                                  .tone = ui::tone::plain,
                                                  .sound = "ui/back",
                                                  .onClick = std::move(onClick)});
    close.GetObject().Add<ui::BackKey>();
    close.GetObject().Add<LayoutItem>().ignored = true;
    close.GetTransform().SetAnchor({1, 1}).SetPosition({-20, -24});
}

Button& AddCancelButton(Object& row) {
    BuildScope building(row.GetWorld());
    Button& cancel = ui::Button(row, {.name = "Cancel", .text = "Settings.Cancel", .tone = ui::tone::plain});
    cancel.GetObject().Add<ui::BackKey>();
    return cancel;
}

ui::Popup& Ask(Object& page, const Question& question) {
    ui::Popup& popup = Make(page, question);
    popup.Open();
    if (!question.who.empty())
        foundation::Extensions::SetTextTranslationByKey(popup.Title(), question.title, question.who);
    return popup;
}

}  // namespace accounts
