#pragma once

#include <vector>

namespace kivo {

/// One finished utterance, with a little of what was heard before and after it.
struct SpeechBuffer {
    std::vector<float> Samples;
    float Start = 0, End = 0;  ///< milliseconds since the detector's last Reset
};

}  // namespace kivo
