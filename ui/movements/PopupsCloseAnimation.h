#pragma once

#include <functional>

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

namespace engine {
class Graphic;
}

namespace ui {

/// A popup swells a little and is gone, while the dark behind it clears.
class PopupsCloseAnimation final : public engine::Component {
public:
    engine::Ref<engine::Graphic> backgroundImage;  // may be missing
    engine::Ref<engine::Object> popupContent;
    double backgroundFadeTime = 0.2, popupCloseTime = 0.15;

    engine::Tween StartAnimation(std::function<void()> onDone);
};

}  // namespace ui
