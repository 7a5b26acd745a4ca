#include "backend/speech/TTSDictionFixer.h"

#include <algorithm>
#include <regex>

#include "engine/data/Text.h"
#include "foundation/language/LocalizationResolver.h"

namespace backend {

std::string TTSDictionFixer::Fix(const std::string& text) const {
    const auto* language = foundation::LocalizationResolver::Instance();
    std::string fixed = language && language->RightToLeft() ? InvertNumbers(text) : text;
    for (const auto& [written, spoken] : patternFixes)
        if (!written.empty()) fixed = engine::ReplaceAll(fixed, written, spoken);
    return fixed;
}

std::string TTSDictionFixer::InvertNumbers(const std::string& text) {
    static const std::regex number(R"(\d+(,\d+)?(\.\d+)?)");
    std::string inverted;
    auto rest = text.begin();
    for (std::sregex_iterator match(text.begin(), text.end(), number), end; match != end; ++match) {
        std::string digits = match->str();
        std::erase(digits, ',');
        std::ranges::reverse(digits);
        inverted.append(rest, text.begin() + match->position()).append(digits);
        rest = text.begin() + match->position() + match->length();
    }
    return inverted.append(rest, text.end());
}

}  // namespace backend
