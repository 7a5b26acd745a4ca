#pragma once

#include <utility>
#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Geometry.h"

namespace engine {
class Graphic;
}

namespace ui {

/// Greys out everything on its object and below, more or less.
class GroupTint final : public engine::Component {
public:
    engine::Color frontColor, backColor{0.5f, 0.5f, 0.5f};
    float tintOpacity = 1;  // 0 leaves the things their own colours

    /// From 0, the back colour, to 1, the front colour.
    void SetTint(float t);

private:
    void OnCreate() override;

    std::vector<std::pair<engine::Ref<engine::Graphic>, engine::Color>> originalColors_;
};

}  // namespace ui
