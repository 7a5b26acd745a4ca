#include "ui/Texts.h"

#include "engine/core/World.h"
#include "engine/show/Label.h"

namespace ui {

void Texts::SetLanguage(Translate translate, bool rightToLeft) {
    translate_ = std::move(translate);
    rightToLeft_ = rightToLeft;
    onChange.Raise();
}

void TranslatedText::SetKey(std::string key) {
    key_ = std::move(key);
    Show();
}

void TranslatedText::OnCreate() {
    GetWorld().System<Texts>().onChange.Add(*this, &TranslatedText::Show);
    Show();
}

void TranslatedText::Show() { GetObject().Get<engine::Label>()->SetText(GetWorld().System<Texts>().Get(key_)); }

void FollowsReading::OnCreate() {
    GetWorld().System<Texts>().onChange.Add(*this, &FollowsReading::Show);
    Show();
}

void FollowsReading::Show() {
    GetTransform().SetDirection(GetWorld().System<Texts>().RightToLeft() ? engine::Direction::RightToLeft
                                                                         : engine::Direction::LeftToRight);
}

}  // namespace ui
