#pragma once

#include <string>

namespace homeserver {

/// The words for a number such as "12" or "2.5", each in its sounds: "shteym esre", "shtAyim nekuda chamesh".
std::string SoundsOfNumber(const std::string& number);

}  // namespace homeserver
