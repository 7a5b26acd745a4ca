#include "foundation/language/FontsMng.h"

#include <gtest/gtest.h>

#include "engine/data/Json.h"

namespace foundation {
namespace {

using engine::Json;
using Category = FontsMng::Category;
using FontType = FontsMng::FontType;

TEST(FontsMng, FindsFontsByCategoryAndType) {
    const FontsMng fonts(Json::parse(R"({"fonts": {
        "Headline": [{"type": "Bold", "name": "Round"}, {"type": "fat", "name": "Plain"}],
        "Footnote": [{"type": "Black", "name": "Heavy"}]}})"));
    EXPECT_EQ(fonts.TryToGetFont(Category::Headline, FontType::Bold), "Round");
    EXPECT_EQ(fonts.TryToGetFont(Category::Headline, FontType::Regular), "Plain") << "an unknown type is the first";
    EXPECT_EQ(fonts.TryToGetFont(Category::General, FontType::Black), "Heavy") << "so is an unknown category";
    EXPECT_EQ(fonts.TryToGetFont(Category::General, FontType::Bold), std::nullopt);
}

TEST(FontsMng, MaySayHowTheLanguageIsRead) {
    EXPECT_EQ(FontsMng(Json{{"scripting", "RTL"}}).RightToLeft(), true);
    EXPECT_EQ(FontsMng(Json{{"scripting", "LTR"}}).RightToLeft(), false);
    EXPECT_EQ(FontsMng(Json::object()).RightToLeft(), std::nullopt);
}

}  // namespace
}  // namespace foundation
