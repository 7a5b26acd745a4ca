#include "conversation_sdk/voice/replies/Characters.h"

#include <glib.h>

namespace kivo {
namespace {

struct Free {
    void operator()(void* memory) const { g_free(memory); }
};

}  // namespace

std::u32string ToCharacters(std::string_view text) {
    const std::unique_ptr<gchar, Free> valid(g_utf8_make_valid(text.data(), gssize(text.size())));
    glong count = 0;
    const std::unique_ptr<gunichar, Free> characters(g_utf8_to_ucs4_fast(valid.get(), -1, &count));
    return {characters.get(), characters.get() + count};
}

std::string ToText(std::u32string_view characters) {
    std::string text;
    char bytes[6];
    for (const char32_t character : characters) text.append(bytes, std::size_t(g_unichar_to_utf8(character, bytes)));
    return text;
}

bool IsLetter(char32_t character) { return g_unichar_isalpha(character); }
bool IsDigit(char32_t character) { return g_unichar_isdigit(character); }
bool IsWhiteSpace(char32_t character) { return g_unichar_isspace(character); }
bool IsPunctuation(char32_t character) { return g_unichar_ispunct(character); }

std::u32string_view Trimmed(std::u32string_view characters) {
    while (!characters.empty() && IsWhiteSpace(characters.front())) characters.remove_prefix(1);
    while (!characters.empty() && IsWhiteSpace(characters.back())) characters.remove_suffix(1);
    return characters;
}

}  // namespace kivo
