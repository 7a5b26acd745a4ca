#include "engine/show/Label.h"

#include "engine/core/World.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/TextLayout.h"

namespace engine {

Label::Label() { touchable = false; }

Label::~Label() = default;

Label& Label::SetText(std::string text) {
    Change(text_, text);
    return *this;
}

Label& Label::SetStyle(const TextStyle& style) {
    Change(style_, style);
    return *this;
}

Label& Label::SetShownLetters(int letters) {
    Change(shownLetters_, letters);
    return *this;
}

TextLayout& Label::Layout() const {
    if (!layout_) layout_ = std::make_unique<TextLayout>(GetWorld().System<Fonts>());
    TextStyle style = style_;
    style.color = {1, 1, 1, 1};
    if (style.direction == TextDirection::FromText)
        style.direction = GetTransform().RightToLeft() ? TextDirection::RightToLeft : TextDirection::LeftToRight;
    layout_->Set(text_, style, GetTransform().Bounds());
    return *layout_;
}

std::string Label::LinkAt(Vec2 point) const { return Layout().LinkAt(point); }

Vec2 Label::PreferredSize(float width) const {
    // Rounded up, or a text could wrap in a box made exactly for it.
    const Vec2 size = Layout().SizeWithin(width);
    return {std::ceil(size.x) + 1, std::ceil(size.y)};
}

void Label::Draw(Painter& painter, const Color& tint) const {
    Layout().Draw(painter, GetTransform().ToWorld(), tint, shownLetters_);
}

}  // namespace engine
