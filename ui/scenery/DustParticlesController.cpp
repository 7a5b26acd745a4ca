#include "ui/scenery/DustParticlesController.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/World.h"
#include "engine/show/Graphic.h"

namespace ui {
using namespace engine;

void DustParticlesController::OnStart() {
    for (const auto& child : GetObject().Children()) {
        const Transform& at = child->GetTransform();
        motes_.push_back({*child, child->Get<Graphic>(), at.Position(), at.Scale()});
        Revive(motes_.back());
    }
}

void DustParticlesController::OnUpdate() {
    const float seconds = float(GetWorld().clock.delta);
    for (Mote& mote : motes_) {
        mote.elapsed += seconds;
        if (mote.elapsed >= mote.life) {
            Revive(mote);
            continue;
        }
        mote.angle += seconds * driftSpeed * mote.angularSign;
        mote.roll += seconds * mote.rotationSpeed;
        Show(mote);
    }
}

void DustParticlesController::Revive(Mote& mote) {
    Random& random = GetWorld().random;
    mote.elapsed = 0;
    mote.life = random.Between(minLifeTime, maxLifeTime);
    mote.angle = random.Between(0, 2 * std::numbers::pi_v<float>);
    mote.angularSign = random.Chance(0.5f) ? 1.f : -1.f;
    mote.rotationSpeed = random.Between(minRotationSpeed, maxRotationSpeed) * (random.Chance(0.5f) ? -1.f : 1.f);
    mote.roll = random.Between(0, 360);
    Show(mote);
}

void DustParticlesController::Show(const Mote& mote) const {
    if (!mote.object) return;
    const float left = mote.life - mote.elapsed;
    const float growth = std::min(mote.elapsed, left) / (mote.life / 2);
    mote.object->GetTransform()
        .SetPosition(mote.position + Vec2{std::cos(mote.angle), std::sin(mote.angle)} * driftRadius)
        .SetRotation(mote.roll)
        .SetScale(mote.scale * growth);
    const float alpha = std::min(mote.elapsed / (mote.life * fadeInRatio), left / (mote.life * fadeOutRatio));
    if (mote.graphic) mote.graphic->SetAlpha(std::clamp(alpha, 0.f, 1.f));
}

}  // namespace ui
