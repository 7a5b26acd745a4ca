#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"
#include "engine/touch/Handlers.h"

namespace hub {

class Door;

/// A movement that ends where it began. Each starts one on the object that it is given.
using Gesture = std::function<engine::Tween(engine::Object&)>;

Gesture Sway(float degrees, double seconds = 1.2);
Gesture Hop(float units);
Gesture Slide(engine::Vec2 by, double seconds);  // there, and after a moment back
Gesture Blink();
Gesture Spin(float degrees, double seconds);
Gesture TurnRound();  // looks the other way for a while
Gesture HideAway(engine::Vec2 by);
Gesture Stretch();

/// Moves now and then as long as a child is near a door.
class Lively final : public engine::Component {
public:
    engine::Ref<Door> door;
    Gesture gesture;

private:
    void OnUpdate() override;

    engine::Tween movement_;
    double rested_ = 0;  // seconds
};

/// Eyes that follow the child.
class WatchingEyes final : public engine::Component {
public:
    engine::Ref<Door> door;
    float room = 0.08f;  // units that they can move to each side

private:
    void OnCreate() override;
    void OnUpdate() override;

    engine::Vec2 rest_;
};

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
