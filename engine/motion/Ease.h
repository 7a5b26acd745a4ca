#pragma once

namespace engine {

/// How a movement spreads over its time. "In" begins gently, "Out" ends gently, "InOut" does both.
enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InExpo,
    OutExpo,
    InOutExpo,
    InBack,
    OutBack,
    InOutBack,  // swings a tenth of the way too far
    InElastic,
    OutElastic,
    InOutElastic,  // quivers like a spring
    InBounce,
    OutBounce,
    InOutBounce,  // hits the end like a ball
};

/// The part of the way that is covered when this part of the time has passed: exactly 0 at 0 and 1 at 1.
float Eased(Ease ease, float time);

}  // namespace engine
