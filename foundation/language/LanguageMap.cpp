#include "foundation/language/LanguageMap.h"

#include <cstdlib>

namespace foundation::LanguageMap {

std::optional<std::string> TryGetLanguage(std::string_view deviceLanguage) {
    constexpr struct {
        std::string_view language;
        const char* code;
    } kCodes[]{{"he", "IL_iw"}, {"en", "US_en"}, {"ar", "IL_ar"}};
    for (const auto& [language, code] : kCodes)
        if (language == deviceLanguage) return code;
    return {};
}

std::optional<std::string> TryGetLanguageBySystem() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* locale = std::getenv(name); locale && *locale)  // such as "he_IL.UTF-8"
            return TryGetLanguage(std::string_view(locale).substr(0, std::string_view(locale).find_first_of("_.@")));
    return {};
}

}  // namespace foundation::LanguageMap
