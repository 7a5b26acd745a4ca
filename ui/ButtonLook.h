#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/Line.h"
#include "engine/widgets/Button.h"

namespace ui {

/// Shows the button beside it as raised, pushed down or locked, and sounds when it is clicked.
class ButtonLook final : public engine::Component {
public:
    std::string frame;  // "ui/button" has its pushed look in "ui/button-pressed"
    std::string sound;
    engine::Ref<engine::Column> content;  // sinks with the face
    float travel = 8;

private:
    void OnCreate() override;
    void Show(engine::Button::State state);

    engine::Sprite raised_, pushed_;
};

}  // namespace ui
