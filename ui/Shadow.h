#pragma once

#include "engine/draw/Sprite.h"
#include "engine/show/Graphic.h"

namespace ui {

/// The soft shadow that a card or a button casts. It is added before the picture that casts it, to the same object.
class Shadow final : public engine::Graphic {
public:
    Shadow() { touchable = false; }

    float softness = 40;  // how far it reaches beyond the thing
    float drop = 22;      // how much lower it lies

    void Draw(engine::Painter& painter, const engine::Color& tint) const override;

private:
    void OnCreate() override;

    engine::Sprite sprite_;
};

/// What lies flat on the ground: a button, a counter.
void AddLowShadow(engine::Object& object);

}  // namespace ui
