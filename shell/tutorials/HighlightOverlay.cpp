#include "shell/tutorials/HighlightOverlay.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/show/Graphic.h"

namespace shell {

void HighlightOverlay::CallOverlay(engine::World& world, bool on) {
    for (HighlightOverlay* overlay : world.FindAll<HighlightOverlay>()) overlay->EnableDisableOverlay(on);
}

void HighlightOverlay::EnableDisableOverlay(bool on) {
    StopTweens(image->GetObject());
    Fade(*image, on ? overlayAlpha : 0, fadeTime);
}

void OutlineBreathAnimation::OnCreate() {
    for (const auto& part : {glow, mask})
        if (part) part->SetActive(false);
}

void OutlineBreathAnimation::Show(bool on) {
    if (glow) glow->SetActive(on);
    if (!canUseOverlay) return;
    HighlightOverlay::CallOverlay(GetWorld(), on);
    if (mask) mask->SetActive(on);
}

}  // namespace shell
