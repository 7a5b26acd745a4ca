#include "games/english/lesson/EnglishText.h"

#include <algorithm>

#include "engine/data/Text.h"

namespace english {

std::string ToTitle(std::string word) {
    word = engine::LowerCase(std::move(word));
    return engine::UpperCase(word.substr(0, 1)) + word.substr(std::min<std::size_t>(word.size(), 1));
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

}  // namespace english
