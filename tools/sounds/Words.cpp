#include "tools/sounds/Words.h"

#include <cstdlib>
#include <sstream>
#include <stdexcept>

#include "engine/data/Text.h"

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
    std::vector<std::string> pieces = engine::Split(text, separator);
    for (std::string& piece : pieces) piece = engine::Trim(piece);
    return pieces;
}

}  // namespace tools
