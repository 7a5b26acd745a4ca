#pragma once

#include <vector>

#include "engine/math/Geometry.h"
#include "engine/motion/Tweens.h"

namespace engine {

class Graphic;
class Group;
class Picture;

// The ready-made tweens. Each goes from what it finds when it begins to the value that it is given.

Tween Move(Object& object, Vec2 to, double seconds);
Tween MoveInWorld(Object& object, Vec2 to, double seconds);
/// In straight lines from point to point. An ease applies to the whole way, not to each line.
Tween MoveAlong(Object& object, std::vector<Vec2> points, double seconds);
Tween Resize(Object& object, Vec2 to, double seconds);
Tween Scale(Object& object, Vec2 to, double seconds);
Tween Scale(Object& object, float to, double seconds);
/// To this angle the shorter way round.
Tween Turn(Object& object, float degrees, double seconds);
/// Through every degree between the values: from 0 to 720 is two whole turns.
Tween Spin(Object& object, float degrees, double seconds);

Tween Tint(Graphic& graphic, const Color& to, double seconds);
Tween Fade(Graphic& graphic, float alpha, double seconds);
Tween Fade(Group& group, float alpha, double seconds);
/// How much of a filled picture is seen, as for progress.
Tween Fill(Picture& picture, float amount, double seconds);

/// Any value that has a Lerp: Change(label, 0.f, 100.f, 1, [&label](float points) {…}).
template <class T, class Set>
Tween Change(const TweenOwner& owner, const T& from, const std::type_identity_t<T>& to, double seconds, Set set) {
    return StartTween(owner, seconds,
                      [=]() -> Glide::Show { return [=](float way) { set(way == 1 ? to : Lerp(from, to, way)); }; });
}

}  // namespace engine
