#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Geometry.h"

namespace engine {
class Graphic;
}

namespace ui {

/// Lets each thing below its object drift and twinkle like a mote of dust: it circles round the place where it was put,
/// grows, shrinks and is born again.
class DustParticlesController final : public engine::Component {
public:
    float driftSpeed = 1;      // radians a second
    float driftRadius = 1.5f;  // units
    float minLifeTime = 3, maxLifeTime = 6;
    float fadeInRatio = 0.1f, fadeOutRatio = 0.1f;  // of a life
    float minRotationSpeed = 30, maxRotationSpeed = 90;

private:
    struct Mote {
        engine::Ref<engine::Object> object;
        engine::Ref<engine::Graphic> graphic;  // may be missing
        engine::Vec2 position, scale;          // where and as large as it was put
        float life = 0, elapsed = 0;
        float angle = 0, angularSign = 1;  // on its circle
        float roll = 0, rotationSpeed = 0;
    };

    void OnStart() override;
    void OnUpdate() override;
    void Revive(Mote& mote);
    void Show(const Mote& mote) const;

    std::vector<Mote> motes_;
};

}  // namespace ui
