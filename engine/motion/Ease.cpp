#include "engine/motion/Ease.h"

#include <cmath>
#include <iterator>
#include <numbers>

namespace engine {
namespace {

float Sine(float t) { return 1 - std::cos(t * std::numbers::pi_v<float> / 2); }
float Quad(float t) { return t * t; }
float Cubic(float t) { return t * t * t; }
float Expo(float t) { return std::exp2(10 * t - 10); }
float Back(float t) { return t * t * (2.70158f * t - 1.70158f); }
float Elastic(float t) {
    return -std::exp2(10 * t - 10) * std::sin((10 * t - 10.75f) * 2 * std::numbers::pi_v<float> / 3);
}

/// Four hops, each a quarter as high as the one before, seen backwards in time.
float Bounce(float t) {
    constexpr float kHops[][3]{{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {2.75f, 2.625f, 0.984375f}};
    const float left = 2.75f * (1 - t);
    for (const auto& [end, middle, top] : kHops)
        if (left < end) return 1 - (left - middle) * (left - middle) - top;
    return 0;
}

// In the order of the enum. The other two forms of each are made from the first.
constexpr float (*kIn[])(float){Sine, Quad, Cubic, Expo, Back, Elastic, Bounce};
static_assert(int(Ease::InOutBounce) == 3 * std::size(kIn));

}  // namespace

float Eased(Ease ease, float time) {
    if (time <= 0) return 0;
    if (time >= 1) return 1;
    if (ease == Ease::Linear) return time;
    const auto in = kIn[(int(ease) - 1) / 3];
    switch ((int(ease) - 1) % 3) {
        case 0:
            return in(time);
        case 1:
            return 1 - in(1 - time);
        default:
            return time < 0.5f ? in(2 * time) / 2 : 1 - in(2 - 2 * time) / 2;
    }
}

}  // namespace engine
