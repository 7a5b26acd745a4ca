#pragma once

#include <string>

#include "engine/show/Label.h"
#include "ui/Language.h"
#include "ui/Look.h"

namespace ui {

struct TextOptions {
    std::string name = "Text";
    std::string text;  // a key of the language tables
    float size = size::body;
    FontType font = FontType::Regular;
    engine::Color color = color::ink;
    engine::TextAlign align = engine::TextAlign::Start;
    bool wrap = true;
    float smallestSize = 0;  // set to let a text shrink that doesn't fit
    engine::TextDirection direction =
        engine::TextDirection::FromText;  // sums are written from left to right everywhere
};

engine::Label& Text(engine::Object& parent, const TextOptions& options);
engine::Label& Title(engine::Object& parent, const std::string& text, engine::Color color = color::ink);
/// Sets another text, by its key.
void SetText(engine::Label& label, const std::string& text);

}  // namespace ui
