#include "ui/Labels.h"

#include "engine/core/World.h"
#include "ui/Texts.h"

namespace ui {
using namespace engine;

Label& Text(Object& parent, const TextOptions& options) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add(options.name);
    Label& label = object.Add<Label>();
    label.SetStyle({.size = options.size,
                    .smallestSize = options.smallestSize,
                    .weight = options.weight,
                    .align = options.align,
                    .height = TextHeight::Middle,
                    .wrap = options.wrap});
    label.SetColor(options.color);
    object.Add<TranslatedText>().SetKey(options.text);
    return label;
}

Label& Title(Object& parent, const std::string& text, Color color) {
    return Text(parent, {.name = "Title",
                         .text = text,
                         .size = size::title,
                         .weight = 700,
                         .color = color,
                         .align = TextAlign::Center,
                         .wrap = false,
                         .smallestSize = size::body});
}

void SetText(Label& label, const std::string& text) { label.GetObject().Get<TranslatedText>()->SetKey(text); }

}  // namespace ui
