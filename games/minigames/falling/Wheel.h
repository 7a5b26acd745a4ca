#pragma once

#include "engine/core/Component.h"

namespace minigames::FallingObjects {

/// Turns by as much as it is moved over the ground.
class Wheel final : public engine::Component {
public:
    float radius = 1;  // in the world's units

private:
    void OnCreate() override;
    void OnUpdate() override;

    float lastX_ = 0;
};

}  // namespace minigames::FallingObjects
