#pragma once

#include <cmath>
#include <cstdint>
#include <vector>

#include "engine/sound/SoundFrame.h"

namespace tools {

constexpr int sampleRate = 48000;

using Samples = std::vector<engine::SoundFrame>;

inline std::int64_t FrameAt(double seconds) { return std::llround(seconds * sampleRate); }

}  // namespace tools
