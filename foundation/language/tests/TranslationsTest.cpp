#include "foundation/language/Translations.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "foundation/language/LocalizationResolver.h"
#include "foundation/log/tests/LogLines.h"

namespace foundation {
namespace {

using namespace Extensions;

class TranslationsTest : public testing::Test {
protected:
    LogLines lines;
    engine::World world;
    LocalizationResolver& resolver = world.ActiveScene().Add("language").Add<LocalizationResolver>();
};

TEST_F(TranslationsTest, FillsTextsIn) {
    ASSERT_TRUE(
        resolver.readCSV.GenerateLanguageCSV("key,,US_en\n"
                                             "HELLO,,<b>Hello<b/> <name> and >name<!\n"
                                             "SUM,,<a> \u05f4plus\u05f4 >b< is <sum>\n"
                                             "EMPTY,,\n"
                                             "Group:,,\nDAYS,,\nMON,,Monday\nEndGroup:,,\n"));
    EXPECT_EQ(TranslateRaw("HELLO"), "<b>Hello</b> <name> and >name<!");
    EXPECT_EQ(GetTextTranslationByKey("HELLO", "Ada"), "<b>Hello</b> Ada and Ada!");
    EXPECT_EQ(Translate("SUM", {{"a", "1"}, {"b", "2"}, {"sum", "3"}}), "1 \"plus\" 2 is 3");
    EXPECT_EQ(TranslateRaw("EMPTY"), "");
    EXPECT_EQ(TranslateRaw(""), "");
    EXPECT_EQ(TranslateRaw("MISSING"), "no words");
    EXPECT_FALSE(GetGroupTranslationByKey("DAYS")) << "not ready yet";
    resolver.ResolverReady = true;
    EXPECT_EQ(GetGroupTranslationByKey("DAYS")->Group.At("MON"), "Monday");
    EXPECT_FALSE(GetGroupTranslationByKey("MONTHS"));
}

TEST_F(TranslationsTest, FollowTheCurrentLanguage) {
    resolver.readCSV.GenerateLanguageCSV("key,,US_en\nYES,,Yes\n");
    resolver.readCSV.GenerateLanguageCSV("key,,IL_he\nYES,,\u05db\u05df\n");
    EXPECT_EQ(TranslateRaw("YES"), "\u05db\u05df");
    EXPECT_FALSE(resolver.readCSV.GenerateLanguageCSV("key,,FR_fr\nYES,,Oui\nYES,,Si\n"));
    EXPECT_EQ(lines.Take(engine::LogLevel::Error),
              (Lines{"ERROR: foundation::ReadCSV | [CSV]: Error loading the CSV file! \n\"YES\" is there twice."}));
    EXPECT_EQ(TranslateRaw("YES"), "\u05db\u05df") << "a broken table changes nothing";
    EXPECT_TRUE(resolver.readCSV.SetCurrentLanguageContainer("US_en"));
    EXPECT_FALSE(resolver.readCSV.SetCurrentLanguageContainer("FR_fr"));
    EXPECT_EQ(TranslateRaw("YES"), "Yes");
}

TEST_F(TranslationsTest, SayWhatIsWrongBeforeThereIsALanguage) {
    EXPECT_EQ(TranslateRaw("YES"), "");
    EXPECT_EQ(lines.Take(), (Lines{"EXCEPTION: YES | No language is current."}));
    EXPECT_EQ(GetTextTranslationByKey("YES", "Ada"), "No language is current.");
    resolver.GetObject().Destroy();
    EXPECT_EQ(GetTextTranslationByKey("YES", "Ada"), "There is no localiser.");
    EXPECT_FALSE(GetGroupTranslationByKey("DAYS"));
}

}  // namespace
}  // namespace foundation
