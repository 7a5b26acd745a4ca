#include "hub/portals/PortalObject.h"

#include <algorithm>
#include <cmath>

#include "engine/core/World.h"
#include "engine/motion/Particles.h"
#include "engine/show/Group.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "engine/widgets/Button.h"
#include "ui/scenery/GroupTint.h"

namespace hub {
using namespace engine;

void PortalObject::OnCreate() {
    constexpr Color kEvening = Color::Hex(0x5a4aa0);
    tint->backColor = Lerp(Color(), kEvening, darknessIntensity);
    portalNameText->SetAlpha(0);
    particles->SetAlpha(0);
    button->onClick.Add(*this, [this] { OnPress.Raise(); });
}

void PortalObject::SetProximityToFront(float proximity) {
    tint->SetTint(proximity);
    portalSpiral->SetAlpha(std::pow(proximity, spiralFadePower));
}

void PortalObject::SetProximityToVisible(float proximity) {
    canvasGroup->SetAlpha(proximity);
    canvasGroup->SetBlocksTouches(proximity > 0.5f);
}

void PortalObject::OnUpdate() {
    const auto step = float(GetWorld().clock.delta) * fadeSpeed;
    const float now = portalNameText->GetColor().a;
    const float alpha = now + std::clamp(targetAlpha_ - now, -step, step);
    portalNameText->SetAlpha(alpha);
    particles->SetAlpha(alpha);
    constexpr double kTurn = 40;  // degrees a second
    portalSpiral->GetTransform().SetRotation(float(std::fmod(-GetWorld().clock.now * kTurn, 360)));
}

}  // namespace hub
