#pragma once

#include <string>

#include "engine/math/Geometry.h"

namespace engine {
class Object;
class Particles;
}  // namespace engine

namespace ui {

struct BurstOptions {
    std::string picture = "ui/gold-star";
    engine::Vec2 position;
    int count = 12;
    float room = 80;  // wide and high, from anywhere in which they come
    int order = 0;
};
/// Small stars fly from a place, now. What they were on doesn't keep them: they are gone when the last has faded.
engine::Object& Burst(engine::Object& parent, const BurstOptions& options = {});
/// The same for a place that has many a reason to be glad: they fly whenever it is played.
engine::Particles& AddBurst(engine::Object& parent, const BurstOptions& options = {});

}  // namespace ui
