#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

namespace ui {

/// Each time it is shown, a popup springs up a little larger than it is, and settles.
class PopupsPunchAnimation final : public engine::Component {
private:
    void OnEnable() override;
    void OnDisable() override { movement_.Finish(); }

    engine::Tween movement_;
};

}  // namespace ui
