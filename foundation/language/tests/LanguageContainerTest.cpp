#include "foundation/language/LanguageContainer.h"

#include <gtest/gtest.h>

namespace foundation {
namespace {

using Texts = engine::OrderedMap<std::string, std::string>;

const std::string kHeader = "key,comment,US_en\n";

TEST(LanguageContainer, ReadsTextsAndGroups) {
    const LanguageContainer language = LanguageContainer::FromTable(
        "key,comment,US_en\r\n"
        "HELLO,greeting,Hello&coma; friend\r\n"
        "Group:,,\r\n"
        "DAYS,,not a text\r\n"
        "BW:,,\r\n"
        "MON,,Monday\r\n"
        "TUE,,Tuesday\r\n"
        "MON,,again\r\n"
        "EndGroup:,,\r\n"
        "BYE,,Bye\r\n");
    EXPECT_EQ(language.LanguageCode, "US_en");
    EXPECT_EQ(
        language.TextByKey,
        (Texts{{"key", "US_en"}, {"HELLO", "Hello, friend"}, {"MON", "Monday"}, {"TUE", "Tuesday"}, {"BYE", "Bye"}}));
    EXPECT_EQ(language.GroupsByKey.Keys(), std::vector<std::string>{"DAYS"});
    EXPECT_EQ(language.GroupsByKey.At("DAYS").Group, (Texts{{"MON", "Monday"}, {"TUE", "Tuesday"}}));
    EXPECT_TRUE(language.GroupsByKey.At("DAYS").Backwards);
}

TEST(LanguageContainer, HasTheRulesOfItsCells) {
    const std::tuple<const char*, std::string, Texts> cases[] = {
        {"quotes hold lines together", "A,,\"one\ntwo\"\n", {{"A", "one\ntwo"}}},
        {"but not commas", "A,,\"one,two\"\n", {{"A", "one"}}},
        {"a quote has a name", "A,,&quote;one&quote;\n", {{"A", "\"one\""}}},
        {"an empty line spoils the next key", "A,,1\n\nB,,2\n", {{"A", "1"}, {"\nB", "2"}}},
        {"a row ends with a line feed", "A,,1\nB,,2", {{"A", "1"}}},
        {"a row may be short", "A,\n", {{"A", ""}}},
        {"other columns are notes", "A,x,1,y,z\n", {{"A", "1"}}},
        {"a text may hold colons", "A,,1: 2\n", {{"A", "1: 2"}}},
        {"unknown directives do nothing", "BW:,,\nEndGroup:,,\nHm:A,,1\n", {{"A", "1"}}},
        {"a group that stays open is none", "Group:,,\nG,,\nA,,1\n", {{"A", "1"}}},
    };
    for (const auto& [what, rows, expected] : cases) {
        LanguageContainer language = LanguageContainer::FromTable(kHeader + rows);
        EXPECT_TRUE(language.TextByKey.Remove("key"));
        EXPECT_EQ(language.TextByKey, expected) << what;
        EXPECT_TRUE(language.GroupsByKey.Empty()) << what;
    }
}

TEST(LanguageContainer, RefusesAMalformedTable) {
    for (const std::string& table :
         {std::string(), std::string("key,comment,US_en"), std::string("key,comment\nA,,1\n"), kHeader + "A,,1\nA,,2\n",
          kHeader + "Group:,,\nEndGroup:,,\n", kHeader + "Group:,,\nG,,\nEndGroup:,,\nGroup:,,\nG,,\nEndGroup:,,\n",
          kHeader + "A,,1\nGroup:,,\nG,,\nA,,2\n"})
        EXPECT_THROW(LanguageContainer::FromTable(table), std::invalid_argument) << table;
}

}  // namespace
}  // namespace foundation
