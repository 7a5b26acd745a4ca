#pragma once

#include "engine/core/Component.h"
#include "engine/math/Geometry.h"

namespace hub {

/// Bodies move 50 times a second, pictures more often. This shows a figure on its body's way between two steps, so that
/// it goes evenly.
class BetweenSteps final : public engine::Component {
public:
    engine::Ref<engine::Object> figure;  // below the body's object

    /// Where the figure is seen.
    engine::Vec2 Position() const;

private:
    void OnFixedStep() override;
    void OnUpdate() override;

    engine::Vec2 before_;  // the latest step
};

}  // namespace hub
