#pragma once

#include "engine/core/Component.h"

namespace engine {

/// Shows, dims and locks everything on its object and below as one.
class Group final : public Component {
public:
    void SetAlpha(float alpha);
    float Alpha() const { return alpha_; }
    /// Off: touches fall through to what lies behind.
    void SetBlocksTouches(bool blocks);
    bool BlocksTouches() const { return blocksTouches_; }

    /// Off: buttons and the like inside don't answer, though they still stop touches.
    bool interactive = true;

private:
    float alpha_ = 1;
    bool blocksTouches_ = true;
};

}  // namespace engine
