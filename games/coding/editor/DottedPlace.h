#pragma once

#include "engine/draw/Sprite.h"
#include "engine/show/Graphic.h"

namespace Tinkerpaw {

/// A pale place with a rim of dots: here it would go.
class DottedPlace final : public engine::Graphic {
public:
    DottedPlace() { touchable = false; }

    void Draw(engine::Painter& painter, const engine::Color& tint) const override;

private:
    void OnCreate() override;

    engine::Sprite dot_;
};

}  // namespace Tinkerpaw
