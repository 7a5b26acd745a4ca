#include "ui/Gauges.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "ui/Look.h"
#include "ui/Panels.h"
#include "ui/Picture.h"

namespace ui {
using namespace engine;
namespace {

constexpr float kDot = 28, kWideDot = 72;

}  // namespace

void ProgressBar::Set(float fraction, double seconds) {
    value_ = std::clamp(fraction, 0.f, 1.f);
    movement_.Stop();
    movement_ = Change(*this, shown_, value_, seconds, [this](float shown) { Show(shown); });
}

void ProgressBar::Show(float fraction) {
    shown_ = fraction;
    // Never narrower than its round ends.
    const Vec2 track = GetTransform().Size();
    const float length = Lerp(track.y, track.x, fraction);
    fill->SetActive(fraction > 0);
    fill->GetTransform().SetSize({length, track.y});
    star->GetTransform().SetPosition({length - track.y / 2, 0});
}

ProgressBar& Progress(Object& parent, float width) {
    constexpr float kHeight = 44, kStar = 96;
    BuildScope building(parent.GetWorld());
    Object& object = parent.Add("Progress");
    object.GetTransform().SetSize({width, kHeight});
    Slab& track = object.Add<Slab>();
    constexpr Color kTrack = Color::Hex(0xe3e1f4, 0.85f);
    track.SetLook(Flat(kTrack, kHeight / 2));
    track.touchable = false;

    Object& fill = object.Add("Fill");
    AddSlab(fill, {.top = Color::Hex(0xffd95e), .low = Color::Hex(0xffb52a), .radius = kHeight / 2});
    fill.GetTransform().SetAnchor({0, 0.5f}).SetPivot({0, 0.5f});
    ProgressBar& bar = object.Add<ProgressBar>();
    bar.fill = fill;
    bar.star = Picture(object, "ui/gold-star", {.name = "Star", .anchor = {0, 0.5f}, .width = kStar}).GetObject();
    return bar;
}

void WaitSign::OnEnable() {
    GetTransform().SetRotation(0);
    turning_ = Spin(*this, -360, 1).SetEase(Ease::Linear).Repeat();
}

Object& Waiting(Object& parent, float size) {
    BuildScope building(parent.GetWorld());
    Object& sign = Picture(parent, "ui/refresh", {.name = "Waiting", .box = {size, size}, .color = color::grape});
    sign.Add<WaitSign>();
    return sign;
}

void PageDots::SetPage(int page) {
    int index = 0;
    for (const auto& dot : GetObject().Children()) {
        const bool current = index++ == page;
        dot->Get<Graphic>()->SetColor(color.WithAlpha(current ? 1 : 0.4f));
        Resize(*dot, {current ? kWideDot : kDot, kDot}, 0.2);
    }
}

PageDots& Dots(Object& parent, int pages, const Color& color) {
    BuildScope building(parent.GetWorld());
    Object& object = AddRow(parent, "PageDots", 20);
    for (int i = 0; i < pages; ++i) Picture(object, "ui/dot", {.name = "Dot"}).SetMode(engine::Picture::Mode::Sliced);
    PageDots& dots = object.Add<PageDots>();
    dots.color = color;
    return dots;
}

}  // namespace ui
