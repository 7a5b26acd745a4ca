#pragma once

#include <string>

#include "foundation/log/Caller.h"

namespace foundation {
class SoundCaller;
}

namespace minigames {

/// Plays a piece of music and lets the sound board blend over to it: PlayMusic(this, *musicA, "Music A"). A piece that
/// plays already isn't begun anew.
void PlayMusic(const foundation::Caller& audio, foundation::SoundCaller& music, const std::string& snapshot);

}  // namespace minigames
