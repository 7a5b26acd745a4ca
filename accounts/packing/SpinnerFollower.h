#pragma once

#include <deque>
#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Geometry.h"

namespace engine {
class Graphic;
}

namespace accounts {

/// A waiting spinner: dots follow the first one round a circle, the last ones paler.
class SpinnerFollower final : public engine::Component {
public:
    std::vector<engine::Ref<engine::Graphic>> dots;
    float radius = 100;
    double speed = 90;           // degrees a second
    std::size_t frameDelay = 5;  // between two dots
    float minAlpha = 0.2f;
    double fadeInDuration = 1;  // seconds

private:
    void OnEnable() override;
    void OnUpdate() override;
    float PalenessOf(std::size_t dot) const;

    std::deque<engine::Vec2> positionHistory_;  // of the first dot, the newest in front
    double elapsedTime_ = 0;
};
SpinnerFollower& AddSpinner(engine::Object& parent, float size = 130);

}  // namespace accounts
