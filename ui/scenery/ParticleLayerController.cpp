#include "ui/scenery/ParticleLayerController.h"

#include <cmath>

#include "engine/core/World.h"
#include "engine/show/BentPicture.h"

namespace ui {
using namespace engine;

Vec2 ParticleLayerController::Wave::At(Vec2 point, float seconds) const {
    const Vec2 shift{amplitudeX * std::sin(frequencyX * point.y + speedX * seconds),
                     amplitudeY * std::sin(frequencyY * point.x + speedY * seconds)};
    return point + shift * (0.1f * Lerp(1, point.y, stickiness));
}

void ParticleLayerController::OnStart() {
    const auto draw = [this](const Range& range) { return GetWorld().random.Between(range.min, range.max); };
    for (Wave& wave : waves_)
        wave = {draw(amplitudeXRange), draw(frequencyXRange), draw(speedXRange),    draw(amplitudeYRange),
                draw(frequencyYRange), draw(speedYRange),     draw(stickinessRange)};
}

void ParticleLayerController::OnUpdate() {
    const auto seconds = float(GetWorld().clock.now);
    const std::array layers{glowLayer, baseLayer, coverLayer};
    for (std::size_t i = 0; i < layers.size(); ++i)
        if (layers[i]) layers[i]->SetBend([wave = waves_[i], seconds](Vec2 point) { return wave.At(point, seconds); });
}

}  // namespace ui
