#pragma once

#include <string>

namespace homeserver {

/// The sounds of a word such as "shalom" (see content/homeserver/hebrew.txt) in those of the English voice, written as
/// its dictionary wants them: "(((sh aa) 0) ((l ow m) 1))".
std::string ToPhones(const std::string& letters);

}  // namespace homeserver
