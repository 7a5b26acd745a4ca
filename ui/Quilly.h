#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

namespace ui {

/// The bird that greets and helps. It breathes and blinks by itself.
class Quilly final : public engine::Component {
public:
    engine::Ref<engine::Object> body, eyes, closedEyes, leftWing, rightWing;

    void Hop();
    void Wave();

private:
    void OnStart() override;
    engine::Routine<> Blink();

    engine::Tween hop_, wave_;
};

Quilly& AddQuilly(engine::Object& parent, float width = 360);

}  // namespace ui
