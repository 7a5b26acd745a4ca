#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Geometry.h"

namespace engine {
class Body;
class Collider;
}  // namespace engine

namespace grid3d {

/// Particles that really bump into each other and into the walls around them. The warmer it is, the faster they fly and
/// the harder they bounce. On an object as large as the tube.
class ParticlesInTube final : public engine::Component {
public:
    void SetTemperature(int degrees);

private:
    struct Particle {
        engine::Ref<engine::Body> body;
        engine::Ref<engine::Collider> collider;
        engine::Vec2 home;
    };

    void OnCreate() override;
    void OnEnable() override;
    void OnFixedStep() override;
    void AddWalls();
    void AddParticle(engine::Vec2 home);

    std::vector<Particle> particles_;
    float speed_ = 0, bounce_ = 0;
};

}  // namespace grid3d
