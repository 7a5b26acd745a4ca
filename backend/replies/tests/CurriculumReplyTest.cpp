#include "backend/replies/CurriculumReply.h"

#include <gtest/gtest.h>

#include "engine/core/tests/LogLines.h"
#include "engine/data/Json.h"

namespace backend::DataConverter {
namespace {

tree_data Read(const std::string& subjects, const std::string& adventures) {
    return DeserializeCRCdata(engine::Json::parse(R"({"curriculum":{"crc_id":"c","language":"US_en","all_subjects":[)" +
                                                  subjects + R"(],"escaperooms":[)" + adventures + "]}}"));
}

TEST(CurriculumReply, TheChallengeStandsWhereTheReplyHasIt) {
    const std::string lessons =
        R"("lessons":[{"lesson_id":"l-1"},{"lesson_id":"l-2","activities":[{"activity_id":"a"}]}])";
    const std::string challenge = R"("challenge":{"challenge_id":"c-1","star_3":90,"star_2":"120"})";
    const tree_data tree = Read(
        R"({"title":"Math","courses":[{)" + lessons + "," + challenge + "},{" + challenge + "," + lessons + "}]}", "");
    const std::vector<CourseInfo>& courses = tree.subjects.at(0).CoursesInfoList;
    std::string order;
    for (const CourseInfo& course : courses)
        for (const LessonInfo& lesson : course.LessonList)
            order += lesson.LessonUID + lesson.challenge_id + " " + std::to_string(lesson.MyIndex) + ", ";
    EXPECT_EQ(order, "l-1 0, l-2 1, c-1 2, c-1 0, l-1 1, l-2 2, ");
    EXPECT_EQ(courses.at(1).MyIndex, 1);
    EXPECT_EQ(courses[0].LessonList[1].activitiesList.at(0).activity_id, "a");
    EXPECT_EQ(courses[0].LessonList[2].challenge_star_2, 120);
}

TEST(CurriculumReply, ABadDateCostsAnAdventureOnlyItsDate) {
    engine::LogLines log;
    const tree_data tree = Read("", R"({"escaperoom_id":"a","escaperoom_release_date":"2024-07-22 10:30:00"},
                                       {"escaperoom_id":"b","escaperoom_release_date":"2024-07-22"})");
    using namespace std::chrono;
    EXPECT_EQ(tree.escape_rooms.at(0).StartDate, sys_days(2024y / July / 22) + 10h + 30min);
    EXPECT_EQ(tree.escape_rooms.at(1).StartDate, sys_seconds());
    EXPECT_EQ(log.Take().size(), 1u);
    for (const char* date : {"2024-02-30 10:00", "2024-02-20 24:00", "soon"}) EXPECT_FALSE(StringToDate(date)) << date;
}

TEST(CurriculumReply, ABrokenTreeFails) {
    EXPECT_THROW(Read(R"({"title":"Math"})", ""), std::exception);
    EXPECT_THROW(Read(R"({"courses":[{"lessons":3}]})", ""), std::exception);
    EXPECT_THROW(DeserializeCRCdata(engine::Json::parse("[]")), std::exception);
}

}  // namespace
}  // namespace backend::DataConverter
