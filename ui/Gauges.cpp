#include "ui/Gauges.h"

#include "engine/core/World.h"
#include "engine/layout/Line.h"
#include "engine/motion/Moves.h"
#include "engine/show/Picture.h"
#include "ui/Look.h"

namespace ui {
using namespace engine;
namespace {

constexpr float kDot = 28, kWideDot = 76;

}  // namespace

void ProgressBar::Set(float fraction) {
    value_ = std::clamp(fraction, 0.f, 1.f);
    movement_.Stop();
    movement_ = Change(*this, shown_, value_, 0.25, [this](float shown) { Show(shown); });
}

void ProgressBar::Show(float fraction) {
    shown_ = fraction;
    // Never narrower than its round ends.
    const Vec2 track = GetTransform().Size();
    fill->SetActive(fraction > 0);
    fill->GetTransform().SetSize({Lerp(track.y, track.x, fraction), fill->GetTransform().Size().y});
}

ProgressBar& Progress(Object& parent, float width) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add("Progress");
    engine::Picture& track = object.Add<engine::Picture>();
    track.SetSprite("ui/progress-track").SetMode(engine::Picture::Mode::Sliced).touchable = false;
    object.GetTransform().SetSize({width, object.GetTransform().Size().y});

    Object& fill = object.Add("Fill");
    engine::Picture& look = fill.Add<engine::Picture>();
    look.SetSprite("ui/progress-fill").SetMode(engine::Picture::Mode::Sliced).touchable = false;
    look.SetColor(color::leaf);
    fill.GetTransform().SetAnchor({0, 0.5f}).SetPivot({0, 0.5f});
    ProgressBar& bar = object.Add<ProgressBar>();
    bar.fill = fill;
    return bar;
}

void PageDots::SetPage(int page) {
    int index = 0;
    for (const auto& dot : GetObject().Children()) {
        const bool current = index++ == page;
        dot->Get<engine::Picture>()->SetColor(current ? color::grape : color::lilac);
        Resize(*dot, {current ? kWideDot : kDot, kDot}, 0.2);
    }
}

PageDots& Dots(Object& parent, int pages) {
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add("PageDots");
    Row& row = object.Add<Row>();
    row.spacing = 18;
    row.fitWidth = row.fitHeight = true;
    for (int i = 0; i < pages; ++i)
        object.Add("Dot").Add<engine::Picture>().SetSprite("ui/dot").SetMode(engine::Picture::Mode::Sliced).touchable =
            false;
    return object.Add<PageDots>();
}

}  // namespace ui
