#pragma once

#include <memory>
#include <string>

#include "homeserver/talk/Lexicon.h"

namespace homeserver::talk {

/// To measure what he would understand of Hebrew. `sounds` are those of content/homeserver/hebrew.txt.
std::unique_ptr<Lexicon> ReadHebrewLexicon(const std::string& sounds);

}  // namespace homeserver::talk
