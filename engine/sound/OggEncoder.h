#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/sound/SoundFrame.h"

namespace engine {

/// Packs sound as an Ogg Vorbis file. The same sound gives the same bytes. Quality runs from 0 (64 kbit/s) to 1 (500).
std::vector<std::uint8_t> EncodeOgg(std::span<const SoundFrame> sound, int rate, float quality);

}  // namespace engine
