#include "ui/movements/LoopAnimationBreathing.h"

#include "engine/core/Object.h"
#include "engine/motion/ClipPlayer.h"

namespace ui {
using namespace engine;

void LoopAnimationBreathing::OnEnable() {
    auto* player = GetObject().Get<ClipPlayer>();
    if (!player || !player->HasState(animationName)) return;
    StartRoutine([this, player]() -> Routine<> {
        for (;;) {
            player->Play(animationName);
            co_await EndOfFrame();
            co_await RealSeconds(player->CurrentClipLength() + delayLoops);
        }
    });
}

}  // namespace ui
