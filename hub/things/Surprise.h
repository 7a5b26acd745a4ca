#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/touch/Handlers.h"
#include "hub/things/Gestures.h"

namespace hub {

/// Answers a tap with a movement and a sound.
class Surprise final : public engine::Component, public engine::PressHandler {
public:
    engine::Ref<engine::Object> part;  // what moves
    Gesture gesture;
    std::string sound;

    void Answer();

private:
    void OnPress(const engine::Touch&) override { Answer(); }

    engine::Tween movement_;
};

}  // namespace hub
