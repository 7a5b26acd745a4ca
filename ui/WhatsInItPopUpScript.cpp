#include "ui/WhatsInItPopUpScript.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "ui/Buttons.h"
#include "ui/Gauges.h"
#include "ui/Labels.h"
#include "ui/Picture.h"
#include "ui/Popup.h"

namespace ui {
using namespace engine;
namespace {

Object& AddPage(Object& sheet, const PagedPopupOptions::Page& content) {
    Object& page = sheet.Add("Page");
    page.GetTransform().SetSize({760, 620});
    Column& column = page.Add<Column>();
    column.spacing = 24;
    Picture(page, content.picture, {.name = "Picture", .box = {320, 320}});
    Text(page, {.name = "Title",
                .text = content.title,
                .size = size::heading,
                .font = FontType::Black,
                .align = TextAlign::Center});
    Text(page, {.text = content.text, .align = TextAlign::Center});
    return page;
}

}  // namespace

void WhatsInItPopUpScript::OnCreate() {
    exitButton->onClick.Add(*this, [this] { OnExit.Raise(); });
    next->secondsToSee = previous->secondsToSee = kDoubleTap;
    next->onClick.Add(*this, &WhatsInItPopUpScript::NextPage);
    previous->onClick.Add(*this, &WhatsInItPopUpScript::PreviousPage);
    TurnTo(0);
}

void WhatsInItPopUpScript::Show() {
    TurnTo(0);
    popup->OpenByItself();
}

void WhatsInItPopUpScript::Hide() { popup->Close(); }

void WhatsInItPopUpScript::TurnTo(int page) {
    const int last = int(pages.size()) - 1;
    currentPage_ = std::clamp(page, 0, last);
    next->GetObject().SetActive(currentPage_ < last);
    previous->GetObject().SetActive(currentPage_ > 0);
    for (int i = 0; i <= last; ++i) pages[std::size_t(i)]->SetActive(i == currentPage_);
    if (dots) dots->SetPage(currentPage_);
}

WhatsInItPopUpScript& MakePagedPopup(Object& page, const PagedPopupOptions& options) {
    BuildScope building(page.GetWorld());
    Popup& popup = MakePopup(page, {.name = options.name});
    Object& sheet = *popup.sheet;
    WhatsInItPopUpScript& script = popup.GetObject().Add<WhatsInItPopUpScript>();
    script.popup = popup;
    for (const auto& content : options.pages) script.pages.push_back(AddPage(sheet, content));

    Object& bar = sheet.Add("Bar");
    bar.GetTransform().SetSize({720, 144});
    PageDots& dots = Dots(bar, int(options.pages.size()));
    script.dots = dots;
    script.previous = IconButton(bar, {.name = "Previous", .icon = "ui/back", .tone = tone::plain, .sound = "ui/page"});
    script.previous->GetTransform().SetAnchor({0, 0.5f}).SetPosition({76, 0});
    script.next = IconButton(bar, {.name = "Next", .icon = "ui/next", .tone = tone::go, .sound = "ui/page"});
    script.next->GetTransform().SetAnchor({1, 0.5f}).SetPosition({-72, 0});

    script.exitButton = IconButton(sheet, {.name = "Exit", .icon = "ui/close", .tone = tone::plain});
    script.exitButton->GetTransform().SetAnchor({1, 1}).SetPosition({-18, -22});
    script.exitButton->GetObject().Add<LayoutItem>().ignored = true;
    return script;
}

}  // namespace ui
