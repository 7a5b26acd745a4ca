#include "shell/lessons/ChildProgress.h"

#include <gtest/gtest.h>

#include "backend/progress/StatIDs.h"
#include "backend/progress/StatsManager.h"

namespace shell {
namespace {

using backend::LessonState, backend::StatIDs, backend::SubjectInfo;

constexpr std::string_view kSigns = "-ox";  // locked, open, approved

/// "xxo -- " are two courses.
SubjectInfo Subject(const std::string& look) {
    SubjectInfo subject{.CoursesInfoList = {{}}};
    for (const char sign : look) {
        if (sign == ' ')
            subject.CoursesInfoList.emplace_back();
        else
            subject.CoursesInfoList.back().LessonList.push_back({.State = LessonState(kSigns.find(sign))});
    }
    return subject;
}

std::string Look(const SubjectInfo& subject) {
    std::string look;
    for (const backend::CourseInfo& course : subject.CoursesInfoList) {
        if (!look.empty()) look += ' ';
        for (const backend::LessonInfo& lesson : course.LessonList) look += kSigns[std::size_t(lesson.State)];
    }
    return look;
}

TEST(ChildProgress, TheLessonAfterThePassedOnesIsOpen) {
    const struct {
        const char *curriculum, *saved, *merged;
    } cases[] = {
        {"--- ---", "", "o-- ---"},
        {"--- ---", "x", "xo- ---"},
        {"--- ---", "xxx", "xxx o--"},
        {"--- ---", "xxx ", "xxx o--"},  // the server names a course before its first lesson is passed
        {"--- ---", "xxx x", "xxx xo-"},
        {"--- ---", "xxx xxx", "xxx xxx"},
        {"--- ---", "xxxxx", "xxx o--"},  // what has no place any more
        {"---", "xxx xxx x", "xxx"},
        {"", "x", ""},
    };
    for (const auto& [curriculum, saved, merged] : cases)
        EXPECT_EQ(Look(MergeProgress({Subject(curriculum)}, {Subject(saved)}).front()), merged) << saved;
    EXPECT_EQ(Look(MergeProgress({Subject("--"), Subject("--")}, {Subject("x")}).back()), "o-");
    EXPECT_EQ(MergeProgress({Subject("--")}, {Subject("x"), Subject("x")}).size(), 1u);
}

TEST(ChildProgress, StarsComeAlong) {
    SubjectInfo saved = Subject("xx");
    saved.CoursesInfoList.front().LessonList.back().Gems = 2;
    const SubjectInfo merged = MergeProgress({Subject("-- --")}, {saved}).front();
    EXPECT_EQ(merged.CoursesInfoList.front().LessonList.back().Gems, 2);
}

TEST(ChildProgress, APassOpensTheNextLesson) {
    SubjectInfo subject = Subject("o- --");
    for (const auto& [course, lesson, look] :
         {std::tuple{0, 0, "xo --"}, {0, 1, "xx o-"}, {0, 0, "xx o-"}, {1, 0, "xx xo"}, {1, 1, "xx xx"}}) {
        ApproveLesson(subject, course, lesson);
        EXPECT_EQ(Look(subject), look);
    }
}

TEST(ChildProgress, MendsWhatOlderVersionsCountedOnce) {
    backend::StatsManager stats;
    for (const auto& [course, stars] : {std::pair{1, 1}, {2, 3}, {3, 2}, {5, 3}})
        stats.Set(StatIDs::ChallengeComplete(1, course), stars);
    CorrectOldPlayerData(stats);
    for (const auto& [course, seconds] : {std::pair{1, 1}, {2, 240}, {3, 180}, {4, 0}, {5, 0}}) {
        EXPECT_EQ(stats.GetValueFor(StatIDs::ChallengeCompleteSeconds(1, course)), seconds) << course;
        EXPECT_EQ(stats.IsFlagRaised(StatIDs::CourseComplete(1, course)), seconds > 0) << course;
    }
    EXPECT_TRUE(stats.IsFlagRaised(StatIDs::LessonComplete(5, 1, 0)));

    int changes = 0;
    stats.OnStatChange.Add([&](auto&) { ++changes; });
    CorrectOldPlayerData(stats);
    EXPECT_EQ(changes, 0);
}

}  // namespace
}  // namespace shell
