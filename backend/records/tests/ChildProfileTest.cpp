#include "backend/records/ChildProfile.h"

#include <gtest/gtest.h>

namespace backend {
namespace {

TEST(ChildProfile, TheLevelFollowsFromTheExperience) {
    const struct {
        int exp, level, begin, end;
    } cases[] = {{0, 1, 0, 250},         {249, 1, 0, 250},          {250, 2, 250, 500},
                 {2250, 5, 2250, 4600},  {4599, 5, 2250, 4600},     {4600, 11, 4600, 6000},
                 {6000, 12, 6000, 7450}, {30000, 25, 25750, 28000}, {-1, 0, 0, 0}};
    for (const auto& each : cases) {
        ChildProfile child{.exp = each.exp};
        child.UpdateLevel();
        EXPECT_EQ(child.level, each.level) << each.exp;
        EXPECT_EQ(child.lastLevelsNeededExp, each.begin) << each.exp;
        EXPECT_EQ(child.neededExp, each.end) << each.exp;
    }
}

TEST(ChildProfile, RemembersTheExperienceBeforeTheLastGain) {
    ChildProfile child{.exp = 200};
    child.UpdateXP(175);
    child.UpdateXP(0);
    EXPECT_EQ(child.lastExp, 200);
    EXPECT_EQ(child.level, 2);
    EXPECT_FLOAT_EQ(child.GetPercentToNextLevel(), 0.5f);
    child.UpdateXP(100'000);
    EXPECT_EQ(child.GetPercentToNextLevel(), 1);
}

TEST(ChildProfile, IsSavedOnThisDeviceWhenItsProgressChangesAndItHasNoAccount) {
    ChildProfile child;
    int saves = 0;
    child.OnSaveCall.Add([&] { ++saves; });
    child.AddFlag("lobby");
    EXPECT_EQ(saves, 0);

    child.LocalSaveEnabled = true;
    child.AddFlag("lobby");
    child.AddMicroGame("m-1");
    child.AddMicroGame("m-1");
    child.AddPassedEscapeRoom("a-1", 2);
    child.UpdateXP(5);
    EXPECT_EQ(saves, 3) << "not for what was known already";
}

TEST(ChildProfile, KnowsItsAdventures) {
    ChildProfile child{.exp = 500};
    child.escapeRoomInfos = {{.RoomUID = "a-1"}, {.RoomUID = "a-2"}, {.RoomUID = "a-3"}, {.RoomUID = "a-4"}};
    EXPECT_EQ(child.GetAllAdventureProgress(), "none");
    EXPECT_EQ(child.GetLastEscapeRoomIndex(), 0);
    EXPECT_TRUE(child.EscapeRoomUpdateNeeded("a-1", 0));

    for (const auto& [id, stars] : {std::pair{"a-1", 3}, {"a-2", 1}, {"a-4", 2}, {"a-4", 0}})
        child.AddPassedEscapeRoom(id, stars);
    child.CompletedEscapeRoomsList["a-3"] = {"a-3"};
    child.CleanCompletedAdventures();
    EXPECT_EQ(child.GetPassedEscapeRoomIDs(), (std::vector<std::string>{"a-1", "a-2", "a-4"}));
    EXPECT_EQ(child.GetLastEscapeRoomIndex(), 1);
    EXPECT_EQ(child.StarsGottenFromAdventure("a-4"), 0) << "fewer stars replace more";
    EXPECT_EQ(child.StarsGottenFromAdventure("a-3"), -1);
    EXPECT_EQ(child.DeductAdventureExp(), 25);
    EXPECT_EQ(child.GetAllAdventureProgress(),
              "[ Adventure 1 - 3 trophies ]\n[ Adventure 2 - 1 trophies ]\n[ Adventure 3 - 0 trophies ]\n");
}

LessonInfo Passed(int stars = 0) { return {.State = LessonState::Approved, .Gems = stars}; }

/// Two courses begun, one not.
std::vector<SubjectInfo> SomeSubjects() {
    SubjectInfo math{.SubjectUID = "s-1", .SubjectName = "Math"};
    math.CoursesInfoList = {{.LessonList = {Passed(), Passed(), Passed(3)}},
                            {.LessonList = {Passed(), {.State = LessonState::Open}, {}}},
                            {.LessonList = {{.State = LessonState::Open}}}};
    SubjectInfo space{.SubjectUID = "s-2", .SubjectName = "Space"};
    space.CoursesInfoList = {{.LessonList = {{.State = LessonState::Open}}}};
    return {math, {.SubjectUID = "s-3"}, space};
}

TEST(ChildProfile, CountsTheStarsOfChallengesAndAdventures) {
    ChildProfile child{.subjectsInfo = SomeSubjects()};
    child.AddPassedEscapeRoom("a-1", 2);
    child.CalculateTrophiesForActivity();
    child.CalculateTrophiesForActivity();
    EXPECT_EQ(child.stars, 5);
    EXPECT_EQ(child.FindSubjectInfo("s-2")->SubjectName, "Space");
    EXPECT_FALSE(child.FindSubjectInfo("s-4"));
}

TEST(ChildProfile, TellsTheServerWhatWasChosen) {
    ChildProfile child{.uuid = "c-1"};
    EXPECT_EQ(child.GetSelectionUpdate(), R"({"uuid":"c-1","name_color":0,"robot":0})");
    child.selectedStickers = {"whale"};
    child.avatar["Top"] = "TOP \"Red\"";
    child.selectedTitle = "t-1";
    child.selectedProfilePic = "p-1";
    EXPECT_EQ(child.GetSelectionUpdate(),
              R"({"uuid":"c-1","name_color":0,"robot":0,"stickers":["whale"],"avatar":{"Top":"TOP \"Red\""},)"
              R"("title":"t-1","pic":"p-1"})");
}

TEST(ChildProfile, WritesItsProgress) {
    ChildProfile child{.id = 7, .name = "Noa", .age = "5", .exp = 500, .Flags = {"lobby"}};
    child.subjectsInfo = SomeSubjects();
    child.AddPassedEscapeRoom("a-1", 1);
    const std::string courses =
        R"([[{"index":2,"trophies":3},{"index":0,"trophies":0}],null,[{"index":-1,"trophies":0}]])";
    EXPECT_EQ(child.ToJson(),
              R"({"id":7,"uuid":"","name":"Noa","age":"5","password":"","total_points":500,)"
              R"("avatar":null,"one_time_visit_locations":["lobby"],"progress_courses_indexes":)" +
                  courses + R"(,"completed_escaperooms":[{"escaperooms_id":"a-1","stars":1,"status":"passed"}]})");

    const engine::OrderedMap<std::string, std::string> fields{{"total_points", "400"},
                                                              {"avatar", "null"},
                                                              {"progress_courses_indexes", courses},
                                                              {"one_time_visit_locations", R"(["lobby"])"}};
    EXPECT_EQ(child.ProgressToSendableData(), fields);
}

TEST(SubjectInfo, TellsHowFarTheChildIs) {
    const std::vector<SubjectInfo> subjects = SomeSubjects();
    EXPECT_EQ(subjects[0].ToProgressData(), (ProgressData{ProgressData::Subjects::Math, "2", "1"}));
    EXPECT_EQ(subjects[2].ToProgressData(), (ProgressData{ProgressData::Subjects::Space, "", ""}));
    EXPECT_EQ(subjects[0].CoursesInfoList[0].GetLastCompleteLesson(), "3");
    EXPECT_EQ(subjects[0].CoursesInfoList[2].GetLastCompleteLesson(), "not started");
}

TEST(ProgressData, IsWrittenForAnalytics) {
    using Subjects = ProgressData::Subjects;
    EXPECT_EQ(ProgressData::NameToSubject("Mathematics"), Subjects::Math);
    EXPECT_EQ(ProgressData::NameToSubject("math"), Subjects::None);
    const ProgressData place{Subjects::Coding, "3", "4"};
    EXPECT_EQ(place.ToString(), "Subject: Coding, Course: 3, Lesson: 4");
    EXPECT_EQ(place.GetSendableData(), "Course: 3, Lesson: 4");
    EXPECT_EQ((ProgressData{Subjects::Coding, "3", "0"}).GetSendableData(), "Did not enter");
}

}  // namespace
}  // namespace backend
