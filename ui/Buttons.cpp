#include "ui/Buttons.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/show/Canvas.h"
#include "ui/ButtonLook.h"
#include "ui/Labels.h"
#include "ui/Picture.h"
#include "ui/movements/AnimatedButton.h"

namespace ui {
using namespace engine;
namespace {

struct Shape {
    float height, sideMargin, textSize, iconSize, radius;
    float lip;  // below the face; nothing stands on it
};
constexpr Shape kBig{168, 60, 64, 74, 64, 14};
constexpr Shape kLarge{220, 90, 108, 124, 72, 16};
constexpr Shape kSmall{128, 46, 50, 56, 50, 11};
constexpr Shape kAnswer{168, 60, 84, 96, 64, 14};

engine::Picture& AddIcon(Object& parent, const std::string& picture, float size) {
    engine::Picture& icon = Picture(parent, picture, {.name = "Icon", .box = {size, size}});
    icon.mirrorsWithReading = picture == "ui/back" || picture == "ui/next";
    return icon;
}

engine::Button& Build(Object& parent, const ButtonOptions& options, const Shape& shape) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add(options.name);
    Slab& face = object.Add<Slab>();
    ButtonLook& look = object.Add<ButtonLook>();
    look.face = face;
    look.sound = options.sound;
    look.lip = shape.lip;
    look.radius = shape.radius;

    // The content keeps clear of the lip, and the button is as wide as the content.
    Column& box = object.Add<Column>();
    box.along = Align::Center;
    box.fitWidth = options.width == 0;
    look.content = box;
    object.GetTransform().SetSize({options.width > 0 ? options.width : shape.height, shape.height});

    Object& content = object.Add("Content");
    Row& row = content.Add<Row>();
    row.fitWidth = row.fitHeight = true;
    row.spacing = 22;
    row.margins = {shape.sideMargin, 0, shape.sideMargin, 0};
    if (!options.icon.empty()) {
        engine::Picture& icon = AddIcon(content, options.icon, shape.iconSize);
        if (options.icon.starts_with("ui/")) look.signs.push_back(icon);  // others have colours of their own
    }
    if (!options.text.empty())
        look.signs.push_back(Text(content, {.text = options.text,
                                            .size = shape.textSize,
                                            .font = FontType::Bold,
                                            .align = TextAlign::Center,
                                            .wrap = false}));

    engine::Button& button = object.Add<engine::Button>();
    look.SetTone(options.tone);
    object.Add<AnimatedButton>();
    if (options.onClick) button.onClick.Bind(options.onClick);
    return button;
}

}  // namespace

engine::Button& Button(Object& parent, const ButtonOptions& options) { return Build(parent, options, kBig); }

engine::Button& LargeButton(Object& parent, const ButtonOptions& options) { return Build(parent, options, kLarge); }

engine::Button& SmallButton(Object& parent, const ButtonOptions& options) { return Build(parent, options, kSmall); }

engine::Button& IconButton(Object& parent, const ButtonOptions& options) {
    constexpr float kLip = 9;
    ButtonOptions round = options;
    if (round.width == 0) round.width = Canvas::kFingertip;
    return Build(parent, round, {round.width + kLip, 0, 0, round.width * 0.52f, round.width / 2, kLip});
}

engine::Button& AnswerButton(Object& parent, ButtonOptions options) {
    options.tone = tone::answer;
    return Build(parent, options, kAnswer);
}

}  // namespace ui
