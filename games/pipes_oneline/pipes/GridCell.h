#pragma once

#include <functional>

#include "engine/core/Component.h"
#include "engine/touch/Handlers.h"

namespace Pipes {

/// A place of the board. It answers as soon as the finger comes down.
class GridCell final : public engine::Component, public engine::PressHandler {
public:
    std::function<void()> onPress;

private:
    void OnPress(const engine::Touch&) override { onPress(); }
};

}  // namespace Pipes
