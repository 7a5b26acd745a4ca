#pragma once

#include <string>
#include <vector>

namespace english {

// English words have plain letters only.
std::string ToUpper(std::string text);
std::string ToLower(std::string text);
/// "Duck"
std::string ToTitle(std::string word);

std::vector<std::string> Split(const std::string& text, char separator);
/// At the first separators only: the last of at most `most` pieces keeps the others.
std::vector<std::string> SplitFirst(const std::string& text, char separator, std::size_t most);

}  // namespace english
