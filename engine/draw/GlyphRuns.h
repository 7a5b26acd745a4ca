#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/math/Geometry.h"

struct _PangoFont;
struct _PangoLayout;

namespace engine {

/// What a laid out text consists of, ready to be drawn. The origin is the layout's upper left corner, so all y are
/// negative.
struct GlyphRuns {
    struct Glyph {
        std::uint32_t index;  // in its font
        Vec2 pen;
        std::size_t byte;  // of the plain text
        int letter;        // its number in reading order
    };
    struct Run {
        _PangoFont* font;  // lives as long as the layout
        std::size_t begin, end;
    };
    struct Picture {
        std::size_t span;  // of the markup
        Rect where;
        int letter;
    };

    std::vector<Glyph> glyphs;
    std::vector<Run> runs;
    std::vector<Picture> pictures;
    int letters = 0;  // what a reader takes for one letter counts once, like an emoji of many parts

    static GlyphRuns Read(_PangoLayout* layout);
};

}  // namespace engine
