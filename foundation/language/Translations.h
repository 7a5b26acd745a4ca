#pragma once

#include <optional>
#include <string>

#include "engine/data/OrderedMap.h"
#include "foundation/language/TextGroup.h"

namespace foundation::Extensions {

/// The text of a key in the current language: "no words" when there is none, empty for an empty key. What goes wrong is
/// logged, and the text is empty.
std::string TranslateRaw(const std::string& key);
/// Translate("GREETING", {{"name", "Ada"}}) puts Ada where the text says <name>.
std::string Translate(const std::string& key, const engine::OrderedMap<std::string, std::string>& replacements);
/// Puts the name where the text says <name>. Where something goes wrong, the text says what.
std::string GetTextTranslationByKey(const std::string& key, const std::string& name);
/// None while no language is ready, and for an unknown key.
std::optional<TextGroup> GetGroupTranslationByKey(const std::string& key);

/// In texts that are read from right to left, <name> may stand as >name<.
std::string ReplaceNotation(const std::string& text, const std::string& notation, const std::string& replacement);
std::string ReplaceNotations(std::string text, const engine::OrderedMap<std::string, std::string>& replacements);

/// Mends what the authors of the tables write differently: <b/> for </b>, and the Hebrew sign for double quotes.
std::string MendMarks(const std::string& text);

}  // namespace foundation::Extensions
