#include "reminders/templates/NotificationTemplate.h"

namespace reminders {
namespace {

const std::string kHead = "name,time,minutes,body,destination,picture,repeating,analytics,group,created,tag,title\n";

TEST(ReadTemplates, KeepsEachRowThatCanBeUsed) {
    const auto templates = ReadTemplates(kHead +
                                         "1,10:30,3,Body,MainLobby,Banana,YES,a,group,2024,tag,Title\r\n"
                                         "\n"
                                         "no comma\n"
                                         ",10:30,3,nobody's\n"
                                         "2,,soon,\"two\nlines\",,,yes\n"
                                         "3,,1\n"
                                         "3,,2,,,,,,last");
    ASSERT_TRUE(templates);
    ASSERT_EQ(templates->size(), 3);
    const NotificationTemplate& first = templates->at("1");
    EXPECT_EQ(first.Delay, 3);
    EXPECT_TRUE(first.Repeating);
    EXPECT_EQ(first.BodyKey + first.DestinationID + first.Picture + first.Group + first.TitleKey,
              "BodyMainLobbyBananagroupTitle");
    const NotificationTemplate& second = templates->at("2");
    EXPECT_EQ(second.Delay, 0);
    EXPECT_FALSE(second.Repeating) << "in small letters";
    EXPECT_EQ(second.BodyKey, "two\nlines");
    EXPECT_EQ(templates->at("3").Delay, 2) << "the later one counts";
    EXPECT_EQ(templates->at("3").Group, "last");
}

TEST(ReadTemplates, RefusesWhatIsNoTable) {
    EXPECT_TRUE(ReadTemplates(kHead)->empty());
    for (const char* text : {"", "a,b,c,d,e,f", "a,b,c,d,e\n1,2,3,4,5,6,7\n", "<html>\n"})
        EXPECT_FALSE(ReadTemplates(text)) << text;
}

}  // namespace
}  // namespace reminders
