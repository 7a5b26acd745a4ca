#pragma once

#include <string>

#include "homeserver/talk/Sound.h"

namespace homeserver::talk {

/// The sentence, spoken with some silence around it. The host's own voice will do: it is as high as a child's.
Sound SpeakLikeChild(const std::string& sentence);

Sound WithSilence(const Sound& speech);

/// In many small pages, as the app sends it.
std::string ToOgg(const Sound& sound);

}  // namespace homeserver::talk
