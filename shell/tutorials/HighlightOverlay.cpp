#include "shell/tutorials/HighlightOverlay.h"

#include "engine/core/World.h"
#include "engine/motion/Moves.h"
#include "engine/show/Graphic.h"
#include "shell/tutorials/Spotlight.h"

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
    if (mask) mask->SetActive(on);
    HighlightOverlay::CallOverlay(GetWorld(), on);
}

OutlineBreathAnimation& AddHighlight(engine::Object& area, engine::Object& target) {
    engine::BuildScope building(area.GetWorld());
    engine::Object& object = area.Add("Highlight");
    object.GetTransform().Stretch();
    auto& highlight = object.Add<OutlineBreathAnimation>();
    engine::Object& hole = AddHole(object, target);
    highlight.mask = hole;
    engine::Object& dark = AddDark(hole, 0);
    dark.Add<HighlightOverlay>().image = *dark.Get<engine::Graphic>();
    highlight.glow = AddGlow(hole);
    return highlight;
}

}  // namespace shell
