#pragma once

#include <string>
#include <vector>

namespace homeserver {

/// Gives a program its input and returns what it prints. `words` are its name and arguments, which no shell ever sees.
/// Throws std::runtime_error when it is missing, fails or takes longer than half a minute.
std::string RunProgram(const std::vector<std::string>& words, const std::string& input);

}  // namespace homeserver
