#include "ui/movements/AnimationButtonScript.h"

#include "engine/core/World.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/Button.h"

namespace ui {
using namespace engine;

void AnimationButtonScript::OnCreate() {
    if (auto* button = GetObject().GetInChildren<engine::Button>())
        button->onClick.Add(*this, &AnimationButtonScript::PlayAnimation);
}

void AnimationButtonScript::PlayAnimation() {
    const double now = GetWorld().clock.now;
    if (now < readyAt_) return;
    readyAt_ = now + 3;
    GetObject().Get<ClipPlayer>()->SetTrigger("Start");
}

}  // namespace ui
