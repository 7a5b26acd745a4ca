#pragma once

#include <span>

#include "engine/sound/SoundFrame.h"

namespace tools {

/// Adds the echo of a soft room to a sound; `amount` is from 0 to 1. The font's player has a reverb too, but only for
/// its own notes.
void AddReverb(std::span<engine::SoundFrame> sound, double amount);

}  // namespace tools
