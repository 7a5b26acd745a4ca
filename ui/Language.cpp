#include "ui/Language.h"

#include "engine/core/World.h"

namespace ui {

void Language::Speak(Speech speech) {
    speech_ = std::move(speech);
    onChange.Raise();
}

int Language::Weight(FontCategory category, FontType type) const {
    if (speech_.weight) return speech_.weight(category, type);
    return type == FontType::Regular ? 500 : type == FontType::Bold ? 600 : 700;
}

void FollowsReading::OnCreate() {
    GetWorld().System<Language>().onChange.Add(*this, &FollowsReading::Show);
    Show();
}

void FollowsReading::Show() {
    const bool rightToLeft = GetWorld().System<Language>().RightToLeft();
    GetTransform().SetDirection(rightToLeft ? engine::Direction::RightToLeft : engine::Direction::LeftToRight);
}

}  // namespace ui
