#include "engine/show/Picture.h"

#include "engine/core/World.h"
#include "engine/draw/Pictures.h"

namespace engine {
namespace {

/// The rectangle of the picture's own shape in the middle of `room`, the smaller or the larger one that touches its
/// edges.
Rect Shaped(Vec2 picture, const Rect& room, bool covering) {
    if (picture.x <= 0 || picture.y <= 0) return room;
    const Vec2 ratio{room.width / picture.x, room.height / picture.y};
    const Vec2 size = picture * (covering ? std::max(ratio.x, ratio.y) : std::min(ratio.x, ratio.y));
    return {room.Center().x - size.x / 2, room.Center().y - size.y / 2, size.x, size.y};
}

}  // namespace

Picture& Picture::SetSprite(Sprite sprite) {
    sprite_ = std::move(sprite);
    NoteChange();
    return *this;
}

Picture& Picture::SetSprite(const std::string& name) {
    SetSprite(GetWorld().System<Pictures>().Get(name));
    Transform& transform = GetTransform();
    if (transform.Size() == Vec2{} && transform.AnchorMin() == transform.AnchorMax()) transform.SetSize(sprite_.Size());
    return *this;
}

Picture& Picture::SetMode(Mode mode) {
    Change(mode_, mode);
    return *this;
}

Picture& Picture::SetFill(float amount, FillWay way) {
    Change(mode_, Mode::Filled);
    Change(fill_, std::clamp(amount, 0.f, 1.f));
    Change(fillWay_, way);
    return *this;
}

void Picture::Draw(Painter& painter, const Color& tint) const {
    const Rect room = GetTransform().Bounds();
    Affine place = GetTransform().ToWorld();
    if (mirrorsWithReading && GetTransform().RightToLeft())
        place = place * Affine::Placed({2 * room.Center().x, 0}, 0, {-1, 1});
    switch (mode_) {
        case Mode::Stretched:
            return painter.Draw(sprite_, place, room, tint);
        case Mode::Whole:
            return painter.Draw(sprite_, place, Shaped(sprite_.Size(), room, false), tint);
        case Mode::Cover:
            return painter.Draw(sprite_, place, Shaped(sprite_.Size(), room, true), tint);
        case Mode::Sliced:
            return painter.DrawSliced(sprite_, place, room, tint, borderScale);
        case Mode::Filled:
            return painter.DrawFilled(sprite_, place, room, fillWay_, fill_, tint);
    }
}

void Pattern::SetSprite(Sprite sprite) {
    sprite_ = std::move(sprite);
    NoteChange();
}

void Pattern::Draw(Painter& painter, const Color& tint) const {
    painter.DrawPattern(sprite_, GetTransform().ToWorld(), GetTransform().Bounds(), window_, tint);
}

}  // namespace engine
