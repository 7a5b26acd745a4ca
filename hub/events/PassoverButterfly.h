#pragma once

#include "engine/core/Component.h"
#include "engine/math/Geometry.h"
#include "engine/motion/Tween.h"

namespace engine {
class Object;
}

namespace hub {

/// Flutters to and fro, and up and down at a pace of its own.
class PassoverButterfly final : public engine::Component {
public:
    engine::Ref<engine::Object> imageRect;   // goes up and down
    engine::Ref<engine::Object> parentRect;  // holds it, and goes to and fro
    float heightLimit = 60, pathLimit = 400;
    double heightCycleTime = 0.9, pathCycleTime = 5;  // seconds of each way

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    static engine::Tween Sway(engine::Object& object, engine::Vec2 middle, engine::Vec2 reach, double seconds);

    engine::Vec2 heightMiddle_, pathMiddle_;
    engine::Tween height_, path_;
};

}  // namespace hub
