#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/Geometry.h"

namespace engine {

/// What a tag does to a part of the plain text, given in bytes.
struct MarkupSpan {
    enum class Kind { Bold, Color, Size, Link, Picture };
    Kind kind;
    std::size_t begin = 0, end = 0;
    Color color;
    float size = 0;         // units, or a factor of the text's own size when negative: -0.5 is half
    std::string name = {};  // of a link or picture
};

struct MarkupText {
    std::string plain;  // a picture is one U+FFFC
    std::vector<MarkupSpan> spans;
};

/// Understands <b>, <i> (which changes nothing), <color=#RRGGBB> or a colour's name, <size=30> or <size=50%>,
/// <link="id">, each with its closing tag, and <sprite="name"> or <sprite name="name"> and <br>. Values may stand in
/// single, double or no quotes. Whatever else looks like a tag, and one that is never closed or opened, is plain text.
MarkupText ParseMarkup(std::string_view text);

}  // namespace engine
