#pragma once

#include <string>
#include <vector>

namespace english {

/// "Duck"
std::string ToTitle(std::string word);

/// At the first separators only: the last of at most `most` pieces keeps the others.
std::vector<std::string> SplitFirst(const std::string& text, char separator, std::size_t most);

}  // namespace english
