#pragma once

#include <algorithm>

#include "engine/core/Random.h"

namespace minigames::FallingObjects {

/// When the two pictures of a pair are thrown, and when the next pair follows: seconds from now.
struct ThrowTimes {
    float correctThrowTime, wrongThrowTime, finalThrowTime;

    static ThrowTimes Draw(engine::Random& random, float minimumThrowPairTime, float maximumThrowPairTime) {
        const auto draw = [&] { return random.Between(0, random.Between(minimumThrowPairTime, maximumThrowPairTime)); };
        const float correct = draw(), wrong = draw();
        return {correct, wrong, std::max(correct, wrong)};
    }
};

}  // namespace minigames::FallingObjects
