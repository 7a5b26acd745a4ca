#include "analytics/events/PropertyBank.h"

namespace analytics {
namespace {

TEST(PropertyBank, AKeyKeepsTheKindOfItsFirstValue) {
    PropertyBank bank;
    EXPECT_TRUE(bank.TrySetPropertyValue("Total exp", 100));
    EXPECT_FALSE(bank.TrySetPropertyValue("Total exp", "much"));
    EXPECT_TRUE(bank.TryIncrementProperty("Total exp", 20));
    EXPECT_EQ(*bank.TryGetPropertyValue("Total exp"), Value(120));

    EXPECT_TRUE(bank.TryIncrementProperty("Doors", 1));
    EXPECT_EQ(*bank.TryGetPropertyValue("Doors"), Value(1));
    EXPECT_TRUE(bank.TrySetPropertyValue("Name", ""));
    EXPECT_FALSE(bank.TryIncrementProperty("Name", 1));
    EXPECT_EQ(bank.TryGetPropertyValue("nothing"), nullptr);
}

TEST(PropertyBank, EventsLeaveOutTheGroupAndWhatIsUnknown) {
    PropertyBank bank;
    bank.TrySetPropertyValue("LessonEvent.Course", "3");
    bank.TrySetPropertyValue("LessonEvent.of LessonEvent.", true);
    EXPECT_EQ(bank.FetchToDictionary("LessonEvent.",
                                     {"LessonEvent.of LessonEvent.", "LessonEvent.Subject", "LessonEvent.Course"}),
              (Dictionary{{"of ", true}, {"Course", "3"}}));
}

}  // namespace
}  // namespace analytics
