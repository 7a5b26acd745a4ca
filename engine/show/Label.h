#pragma once

#include <memory>
#include <string>

#include "engine/draw/TextStyle.h"
#include "engine/layout/Arranger.h"
#include "engine/show/Graphic.h"

namespace engine {

class TextLayout;

/// A text in its object's rectangle. Its colour is that of the graphic, apart from colour tags in the text.
class Label final : public Graphic, public Measured {
public:
    static constexpr int kAllLetters = 1 << 30;

    Label();
    ~Label() override;

    Label& SetText(std::string text);
    Label& SetStyle(const TextStyle& style);
    /// Shows only the first letters; the others keep their places.
    Label& SetShownLetters(int letters);

    const std::string& Text() const { return text_; }
    const TextStyle& Style() const { return style_; }
    /// The text as it is laid out now: without markup, its lines, carets and links.
    TextLayout& Layout() const;
    /// The link at a point around the pivot; empty for none.
    std::string LinkAt(Vec2 point) const;

    Vec2 PreferredSize(float width) const override;
    void Draw(Painter& painter, const Color& tint) const override;

private:
    std::string text_;
    TextStyle style_;
    int shownLetters_ = kAllLetters;
    mutable std::unique_ptr<TextLayout> layout_;
};

}  // namespace engine
