#include "hub/events/PassoverButterfly.h"

#include "engine/core/Object.h"
#include "engine/motion/Moves.h"

namespace hub {
using namespace engine;

void PassoverButterfly::OnCreate() {
    heightMiddle_ = imageRect->GetTransform().Position();
    pathMiddle_ = parentRect->GetTransform().Position();
}

void PassoverButterfly::OnEnable() {
    height_ = Sway(*imageRect, heightMiddle_, {0, heightLimit}, heightCycleTime);
    path_ = Sway(*parentRect, pathMiddle_, {pathLimit, 0}, pathCycleTime);
}

Tween PassoverButterfly::Sway(Object& object, Vec2 middle, Vec2 reach, double seconds) {
    object.GetTransform().SetPosition(middle - reach);
    return Move(object, middle + reach, seconds).SetEase(Ease::InOutSine).Swing();
}

void PassoverButterfly::OnDisable() {
    height_.Stop();
    path_.Stop();
}

}  // namespace hub
