#include "foundation/language/FontsMng.h"

#include <algorithm>
#include <iterator>

#include "engine/data/Json.h"
#include "foundation/helpers/ReplyValues.h"

namespace foundation {
namespace {

constexpr const char* kCategories[] = {"General", "ExplanationGames", "Headline", "OnboardingTitle"};
constexpr const char* kTypes[] = {"Regolar", "Bold", "Black"};

template <class Enum, std::size_t Count>
Enum Member(const char* const (&names)[Count], const std::string& name) {
    const auto found = std::find(std::begin(names), std::end(names), name);
    return found == std::end(names) ? Enum{} : Enum(found - names);
}

}  // namespace

FontsMng::FontsMng(const engine::Json& fontSet) {
    if (const engine::Json* scripting = Present(fontSet, "scripting")) rightToLeft_ = AsText(*scripting) == "RTL";
    const engine::Json* categories = Present(fontSet, "fonts");
    if (!categories) return;
    for (const auto& category : categories->items())
        for (const engine::Json& font : category.value())
            names_[{Member<Category>(kCategories, category.key()),
                    Member<FontType>(kTypes, font.at("type").get<std::string>())}] = font.at("name").get<std::string>();
}

std::optional<std::string> FontsMng::TryToGetFont(Category category, FontType type) const {
    const auto name = names_.find({category, type});
    return name == names_.end() ? std::nullopt : std::optional(name->second);
}

}  // namespace foundation
