#include "tools/sounds/Words.h"

#include <cstdlib>
#include <sstream>
#include <stdexcept>

namespace tools {

double ReadNumber(const std::string& word) {
    double number = 1;
    bool first = true;
    for (const std::string& piece : Split(word, '/')) {
        char* end = nullptr;
        const double value = std::strtod(piece.c_str(), &end);
        const bool usable = end != piece.c_str() && *end == 0 && value >= (first ? 0 : 1e-3) && value <= 1e6;
        if (!usable) throw std::invalid_argument("\"" + word + "\" is not a number");
        number = first ? value : number / value;
        first = false;
    }
    return number;
}

std::vector<std::string> Split(const std::string& text, char separator) {
    std::vector<std::string> pieces;
    std::istringstream stream(text);
    for (std::string piece; std::getline(stream, piece, separator);) pieces.push_back(Trim(piece));
    if (text.empty() || text.back() == separator) pieces.emplace_back();
    return pieces;
}

std::string Trim(const std::string& text) {
    const auto first = text.find_first_not_of(" \t\r");
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

}  // namespace tools
