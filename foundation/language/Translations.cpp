#include "foundation/language/Translations.h"

#include <stdexcept>

#include "foundation/helpers/Extensions.h"
#include "foundation/language/LocalizationResolver.h"
#include "foundation/log/Logger.h"

namespace foundation::Extensions {
namespace {

std::string Find(const std::string& key) {
    const LocalizationResolver* resolver = LocalizationResolver::Instance();
    if (!resolver) throw std::logic_error("There is no localiser.");
    return MendMarks(resolver->GetTranslationFromCode(key));
}

}  // namespace

std::string TranslateRaw(const std::string& key) {
    if (key.empty()) return "";
    try {
        return Find(key);
    } catch (const std::exception& exception) {
        Logger::LogException(key, exception);
        return "";
    }
}

std::string Translate(const std::string& key, const engine::OrderedMap<std::string, std::string>& replacements) {
    return ReplaceNotations(TranslateRaw(key), replacements);
}

std::string GetTextTranslationByKey(const std::string& key, const std::string& name) {
    if (key.empty()) return "";
    try {
        return ReplaceNotation(Find(key), "name", name);
    } catch (const std::exception& exception) {
        return exception.what();
    }
}

std::optional<TextGroup> GetGroupTranslationByKey(const std::string& key) {
    if (!LocalizationResolver::LocalizationReady()) return std::nullopt;
    const TextGroup* group = LocalizationResolver::Instance()->readCSV.GetGroupFromKey(key);
    return group ? std::optional(*group) : std::nullopt;
}

std::string ReplaceNotation(const std::string& text, const std::string& notation, const std::string& replacement) {
    return ReplaceAll(ReplaceAll(text, "<" + notation + ">", replacement), ">" + notation + "<", replacement);
}

std::string ReplaceNotations(std::string text, const engine::OrderedMap<std::string, std::string>& replacements) {
    for (const auto& [notation, replacement] : replacements) text = ReplaceNotation(text, notation, replacement);
    return text;
}

std::string MendMarks(const std::string& text) { return ReplaceAll(ReplaceAll(text, "<b/>", "</b>"), "\u05f4", "\""); }

}  // namespace foundation::Extensions
