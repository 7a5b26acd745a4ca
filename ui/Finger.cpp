#include "ui/Finger.h"

#include "engine/motion/Moves.h"
#include "ui/Picture.h"

namespace ui {
using namespace engine;

engine::Picture& Finger(Object& parent, const FingerOptions& options) {
    constexpr Vec2 kTip{52 / 136.f, 1 - 10 / 156.f};  // in its picture
    return Picture(
        parent, "ui/finger",
        {.name = options.name, .position = options.tip, .pivot = kTip, .width = options.width, .order = options.order});
}

void TapAgain(Object& finger) {
    constexpr Vec2 kBack{18, -42};
    Move(finger, finger.GetTransform().Position() + kBack, 0.55).SetEase(Ease::InOutSine).Swing();
}

void DragAgain(Object& finger, Vec2 from, Vec2 to) {
    StopTweens(finger);
    finger.GetTransform().SetPosition(from);
    finger.SetActive(true);
    finger.MoveToFront();
    Move(finger, to, 1.6).SetEase(Ease::InOutSine).SetDelay(0.5).Repeat();
}

}  // namespace ui
