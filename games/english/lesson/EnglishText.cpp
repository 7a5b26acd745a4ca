#include "games/english/lesson/EnglishText.h"

#include <algorithm>
#include <cctype>

namespace english {

std::string ToUpper(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return char(std::toupper(letter)); });
    return text;
}

std::string ToLower(std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
    return text;
}

std::string ToTitle(std::string word) {
    word = ToLower(std::move(word));
    if (!word.empty()) word[0] = char(std::toupper(static_cast<unsigned char>(word[0])));
    return word;
}

std::vector<std::string> SplitFirst(const std::string& text, char separator, std::size_t most) {
    std::vector<std::string> pieces;
    std::size_t from = 0;
    while (pieces.size() + 1 < most) {
        const std::size_t end = text.find(separator, from);
        if (end == text.npos) break;
        pieces.push_back(text.substr(from, end - from));
        from = end + 1;
    }
    pieces.push_back(text.substr(from));
    return pieces;
}

std::vector<std::string> Split(const std::string& text, char separator) {
    return SplitFirst(text, separator, std::string::npos);
}

}  // namespace english
