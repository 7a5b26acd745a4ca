#include "hub/things/Gestures.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/motion/Sequence.h"

namespace hub {
using namespace engine;

Gesture Sway(float degrees, double seconds) {
    return [=](Object& part) -> Tween {
        return Sequence(part)
            .Append(Spin(part, degrees, seconds / 4).SetEase(Ease::OutSine))
            .Append(Spin(part, -degrees, seconds / 2).SetEase(Ease::InOutSine))
            .Append(Spin(part, 0, seconds / 4).SetEase(Ease::InSine));
    };
}

Gesture Hop(float units) {
    return [=](Object& part) -> Tween {
        const Vec2 ground = part.GetTransform().Position();
        return Sequence(part)
            .Append(Scale(part, {1.08f, 0.88f}, 0.1))
            .Append(Move(part, ground + Vec2{0, units}, 0.2).SetEase(Ease::OutQuad))
            .Join(Scale(part, {0.95f, 1.06f}, 0.2))
            .Append(Move(part, ground, 0.2).SetEase(Ease::InQuad))
            .Append(Scale(part, {1.08f, 0.9f}, 0.08))
            .Append(Scale(part, {1, 1}, 0.12));
    };
}

Gesture Slide(Vec2 by, double seconds) {
    return [=](Object& part) -> Tween {
        const Vec2 rest = part.GetTransform().Position();
        return Sequence(part)
            .Append(Move(part, rest + by, seconds).SetEase(Ease::InOutSine))
            .Wait(0.3)
            .Append(Move(part, rest, seconds).SetEase(Ease::InOutSine));
    };
}

Gesture Blink() {
    return [](Object& part) -> Tween {
        Sequence blinks(part);
        for (int i = 0; i < 2; ++i) blinks.Append(Scale(part, {1, 0.08f}, 0.08)).Append(Scale(part, {1, 1}, 0.12));
        return blinks;
    };
}

Gesture Spin(float degrees, double seconds) {
    return [=](Object& part) -> Tween {
        return Spin(part, degrees, seconds).SetEase(Ease::InOutSine).Then([&part] {
            part.GetTransform().SetRotation(0);
        });
    };
}

Gesture TurnRound() {
    return [](Object& part) -> Tween {
        return Sequence(part).Append(Scale(part, {-1, 1}, 0.2)).Wait(1.2).Append(Scale(part, {1, 1}, 0.2));
    };
}

Gesture HideAway(Vec2 by) {
    return [=](Object& part) -> Tween {
        const Vec2 rest = part.GetTransform().Position();
        return Sequence(part)
            .Append(Move(part, rest + by, 0.25).SetEase(Ease::InQuad))
            .Join(Scale(part, 0, 0.25).SetEase(Ease::InQuad))
            .Wait(1.4)
            .Append(Move(part, rest, 0.35))
            .Join(Scale(part, 1, 0.35).SetEase(Ease::OutBack));
    };
}

Gesture Stretch() {
    return [](Object& part) -> Tween {
        return Sequence(part)
            .Append(Scale(part, {0.94f, 1.12f}, 0.35).SetEase(Ease::InOutSine))
            .Wait(0.25)
            .Append(Scale(part, {1.06f, 0.94f}, 0.25).SetEase(Ease::InOutSine))
            .Append(Scale(part, {1, 1}, 0.25));
    };
}

}  // namespace hub
