#pragma once

#include "engine/math/Geometry.h"

namespace engine {

enum class TextDirection { FromText, LeftToRight, RightToLeft };
enum class TextAlign { Start, Center, End };  // the start is at the right for right-to-left text
enum class TextHeight { Top, Middle, Bottom };

/// A line round the letters, or a shadow behind them.
struct TextOutline {
    float width = 0;  // units on each side of a letter's edge
    Color color = {0, 0, 0, 1};
    Vec2 offset;
    bool operator==(const TextOutline&) const = default;
    bool IsSeen() const { return color.a > 0 && (width > 0 || offset != Vec2{}); }
};

struct TextStyle {
    float size = 40;  // units
    /// When set, a text that doesn't fit into its box is set smaller, down to this size.
    float smallestSize = 0;
    int weight = 500;  // 400 is regular, 700 bold
    Color color = {0, 0, 0, 1};
    TextOutline outline;

    TextAlign align = TextAlign::Start;
    TextHeight height = TextHeight::Top;
    TextDirection direction = TextDirection::FromText;
    float lineSpacing = 1;
    bool wrap = true;
    bool ellipsis = false;  // what doesn't fit into the box becomes "…"
    bool markup = true;     // off for what a person types

    bool operator==(const TextStyle&) const = default;
};

}  // namespace engine
