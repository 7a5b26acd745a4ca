#pragma once

#include "engine/core/Component.h"
#include "engine/math/Geometry.h"

namespace hub {

class Door;

/// Eyes that follow the child.
class WatchingEyes final : public engine::Component {
public:
    engine::Ref<Door> door;
    float room = 0.08f;  // units that they can move to each side

private:
    void OnCreate() override;
    void OnUpdate() override;

    engine::Vec2 rest_;
};

}  // namespace hub
