#pragma once

#include "engine/show/Graphic.h"

namespace engine {

/// Takes touches and shows nothing.
class Box final : public Graphic {
public:
    void Draw(Painter&, const Color&) const override {}
};

}  // namespace engine
