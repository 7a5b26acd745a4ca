#pragma once

#include <string>

namespace homeserver {

/// How a Hebrew word may sound that no list has: its consonants are certain, most of its vowels only likely.
std::string GuessSounds(const std::string& word);

}  // namespace homeserver
