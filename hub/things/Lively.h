#pragma once

#include "engine/core/Component.h"
#include "hub/things/Gestures.h"

namespace hub {

class Door;

/// Moves now and then as long as a child is near a door.
class Lively final : public engine::Component {
public:
    engine::Ref<Door> door;
    Gesture gesture;

private:
    void OnUpdate() override;

    engine::Tween movement_;
    double rested_ = 0;  // seconds
};

}  // namespace hub
