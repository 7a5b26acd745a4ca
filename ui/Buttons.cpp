#include "ui/Buttons.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/show/Group.h"
#include "ui/ButtonLook.h"
#include "ui/Labels.h"
#include "ui/Picture.h"
#include "ui/movements/AnimatedButton.h"

namespace ui {
using namespace engine;
namespace {

struct Shape {
    const char* frame;
    float height, sideMargin, textSize, iconSize;
    float lip;  // of the frame's lower edge, on which nothing stands
};
constexpr Shape kBig{"ui/button", 176, 70, 60, 76, 14};
constexpr Shape kSmall{"ui/button-small", 128, 48, 46, 56, 10};
constexpr Shape kRound{"ui/button-round", 144, 0, 0, 80, 10};

void AddIcon(Object& parent, const std::string& picture, float size, const Color& color) {
    Picture(parent, picture, {.name = "Icon", .box = {size, size}, .color = color}).mirrorsWithReading =
        picture == "ui/back" || picture == "ui/next";
}

engine::Button& Build(Object& parent, const ButtonOptions& options, const Shape& shape) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add(options.name);
    object.Add<Group>();
    engine::Picture& face = object.Add<engine::Picture>();
    face.SetMode(engine::Picture::Mode::Sliced);
    face.SetColor(options.tone.face);
    face.touchMargin = std::max(0.f, kTouchSize - shape.height) / 2;

    // The content keeps clear of the lip, and the button is as wide as the content.
    Column& box = object.Add<Column>();
    box.margins = {0, shape.lip, 0, 0};
    box.along = Align::Center;
    box.fitWidth = options.width == 0;
    object.GetTransform().SetSize({options.width > 0 ? options.width : shape.height, shape.height});

    Object& content = object.Add("Content");
    Row& row = content.Add<Row>();
    row.fitWidth = row.fitHeight = true;
    row.spacing = 20;
    row.margins = {shape.sideMargin, 0, shape.sideMargin, 0};
    if (!options.icon.empty()) AddIcon(content, options.icon, shape.iconSize, options.tone.ink);
    if (!options.text.empty())
        Text(content, {.text = options.text,
                       .size = shape.textSize,
                       .font = FontType::Bold,
                       .color = options.tone.ink,
                       .align = TextAlign::Center,
                       .wrap = false});

    engine::Button& button = object.Add<engine::Button>();
    ButtonLook& look = object.Add<ButtonLook>();
    look.frame = shape.frame;
    look.sound = options.sound;
    look.content = box;
    object.Add<AnimatedButton>();
    if (options.onClick) button.onClick.Bind(options.onClick);
    return button;
}

}  // namespace

engine::Button& Button(Object& parent, const ButtonOptions& options) { return Build(parent, options, kBig); }

engine::Button& SmallButton(Object& parent, const ButtonOptions& options) { return Build(parent, options, kSmall); }

engine::Button& IconButton(Object& parent, const ButtonOptions& options) {
    ButtonOptions round = options;
    round.width = kRound.height;
    return Build(parent, round, kRound);
}

}  // namespace ui
