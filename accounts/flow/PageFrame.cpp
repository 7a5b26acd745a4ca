#include "accounts/flow/PageFrame.h"

#include "accounts/flow/ButtonCTA.h"
#include "engine/show/Group.h"
#include "ui/Corners.h"
#include "ui/Labels.h"
#include "ui/Panels.h"

namespace accounts {
using namespace engine;
namespace {

constexpr float kFoot = 110, kAboveKeyboard = 780;  // of the card, above the screen's lower edge

}  // namespace

Object& AddPageGround(Object& parent, const std::string& name) {
    const BuildScope building(parent.GetWorld());
    Object& ground = parent.Add(name);
    ground.GetTransform().Stretch();
    ground.Add<Group>().interactive = false;
    return ground;
}

Column& AddFrame(FlowPage& page, const FrameOptions& options) {
    const BuildScope building(page.GetWorld());
    Column& card = ui::Card(page, "Card");
    card.GetTransform().SetAnchor({0.5f, 0}).SetPivot({0.5f, 0}).SetPosition(
        {0, options.typing ? kAboveKeyboard : kFoot});
    if (options.quilly > 0) ui::StandOn(card, options.quilly).Set(options.pose);
    if (!options.title.empty())
        ui::Text(card, {.name = "Title",
                        .text = options.title,
                        .size = 66,
                        .font = ui::FontType::Black,
                        .align = TextAlign::Center});
    if (!options.back.empty())
        page.cancelButton =
            ui::CornerButton(page, ui::Corner::TopStart, {.name = "Back", .icon = options.back, .sound = "ui/back"});
    return card;
}

Button& AddNext(FlowPage& page, Column& card, const std::string& text) {
    Button& next = ui::Button(card, {.name = "Next", .text = text, .tone = ui::tone::go, .width = 848});
    next.GetObject().Add<ButtonCTA>();
    page.nextButton = next;
    return next;
}

}  // namespace accounts
