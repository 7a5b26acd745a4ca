#include "avatar/widgets/ProfilePanelTooltip.h"

#include "avatar/widgets/ProfileSounds.h"
#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/motion/Moves.h"
#include "engine/widgets/Button.h"
#include "foundation/helpers/Extensions.h"
#include "ui/Labels.h"

namespace avatar {
using namespace engine;
namespace {

constexpr float kWidth = 560;
constexpr double kReading = 5;  // seconds

}  // namespace

void ProfilePanelTooltip::Open(Object& thing, const std::string& key) {
    const bool again = bubble_ && thing_ == &thing;
    Close();
    if (again) return;
    thing_ = thing;
    Object& bubble = AddBubble(key);
    bubble_ = bubble;

    // Over the thing, as far as the page reaches.
    bubble.GetTransform().SetWorldPosition(thing.GetTransform().ToWorld() * thing.GetTransform().Bounds().Center());
    const float room = (GetTransform().Bounds().width - kWidth) / 2 - 40;
    const Vec2 place = bubble.GetTransform().Position();
    bubble.GetTransform().SetPosition({std::clamp(place.x, -room, room), place.y}).SetScale(0);
    Scale(bubble, 1, 0.3).SetEase(Ease::OutBack);
    Play(GetWorld(), ProfileSound::OpenTooltip);
    foundation::Extensions::Delay(*this, kReading, [this, shown = Ref<Object>(bubble)] {
        if (shown && shown == bubble_) Close();
    });
}

void ProfilePanelTooltip::Close() {
    if (!bubble_) return;
    Object& bubble = *bubble_;
    bubble_ = nullptr;
    StopTweens(bubble);
    Scale(bubble, 0, 0.15).SetEase(Ease::InQuad).Then([&bubble] { bubble.Destroy(); });
}

void ProfilePanelTooltip::OnDisable() {
    if (bubble_) bubble_->Destroy();
}

Object& ProfilePanelTooltip::AddBubble(const std::string& key) {
    BuildScope building(GetWorld());
    Object& bubble = GetObject().Add("Tooltip");
    bubble.GetTransform().SetSize({kWidth, 0});
    ui::SlabLook look = ui::slab::card;
    look.radius = 48;
    look.shadow = 0.4f;
    bubble.Add<ui::Slab>().SetLook(look);
    Column& column = bubble.Add<Column>();
    column.margins = {44, 46, 44, 34};
    column.across = Align::Stretch;
    column.fitHeight = true;
    ui::Text(bubble, {.text = key, .align = TextAlign::Center});
    bubble.Add<Button>().onClick.Bind([this] { Close(); });
    return bubble;
}

}  // namespace avatar
