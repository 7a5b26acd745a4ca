#pragma once

#include <vector>

#include "engine/draw/Markup.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/TextStyle.h"

struct _PangoLayout;

namespace engine {

class Fonts;

/// Sets a text in lines: gives a Pango layout its letters, sizes, width and alignment.
class LineSetter final {
public:
    /// `sprites` has one for each span of the text; only those of pictures count.
    LineSetter(Fonts& fonts, const MarkupText& text, const std::vector<Sprite>& sprites, const TextStyle& style)
        : fonts_(fonts), text_(text), sprites_(sprites), style_(style) {}

    /// A new layout, which belongs to the caller. Its coordinates are units times PANGO_SCALE.
    _PangoLayout* Set(Vec2 box) const;

private:
    void SetSize(_PangoLayout* layout, float size) const;
    void SetWidth(_PangoLayout* layout, Vec2 box) const;
    /// Makes the lines about equally long: no word stands alone in the last one.
    static void Balance(_PangoLayout* layout);
    bool Fits(_PangoLayout* layout, float size, Vec2 box) const;
    /// The largest size between the style's two at which the text fits; the smallest one if none does.
    float FittingSize(_PangoLayout* layout, Vec2 box) const;
    /// How much larger than the rest of the text the span is.
    float Factor(const MarkupSpan& span) const;

    Fonts& fonts_;
    const MarkupText& text_;
    const std::vector<Sprite>& sprites_;
    const TextStyle& style_;
};

}  // namespace engine
