#include "avatar/editor/AvatarEditorOption.h"

#include "avatar/widgets/ChoiceLook.h"
#include "engine/core/World.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "ui/Look.h"
#include "ui/Picture.h"
#include "ui/movements/AnimatedButton.h"

namespace avatar {
using namespace engine;
namespace {

constexpr float kDot = 108;

AvatarEditorOption& AddOption(Object& parent, Vec2 size) {
    Object& object = parent.Add("Option");
    object.GetTransform().SetSize(size);
    AvatarEditorOption& option = object.Add<AvatarEditorOption>();
    option.face = object.Add<ui::Slab>();
    object.Add<Button>();
    object.Add<ui::AnimatedButton>();
    return option;
}

}  // namespace

void AvatarEditorOption::OnCreate() {
    GetObject().Get<Button>()->onClick.Add(*this, [this] {
        if (!chosen_) OnOptionSelect.Raise();
    });
    Show();
}

void AvatarEditorOption::SetChosen(bool chosen) {
    chosen_ = chosen;
    Show();
}

void AvatarEditorOption::SetIcon(const std::string& picture) { icon->SetSprite(picture); }

void AvatarEditorOption::SetColor(const Color& color) {
    color_ = color;
    Show();
}

void AvatarEditorOption::Show() {
    if (icon) return face->SetLook(chosen_ ? kChosen : kChoice);
    face->SetLook({.top = color_,
                   .low = color_,
                   .radius = kDot / 2,
                   .shadow = 0.13f,
                   .ring = chosen_ ? ui::color::grape : ui::color::paper,
                   .ringWidth = 11});
}

AvatarEditorOption& AddOptionTile(Object& parent, Vec2 size) {
    BuildScope building(parent.GetWorld());
    AvatarEditorOption& option = AddOption(parent, size);
    const float side = std::min(size.x, size.y) - 32;
    option.icon = ui::Picture(option, "", {.name = "Icon", .position = {0, 4}, .box = {side, side}});
    return option;
}

AvatarEditorOption& AddColorDot(Object& parent) {
    BuildScope building(parent.GetWorld());
    return AddOption(parent, {kDot, kDot});
}

}  // namespace avatar
