#include "backend/progress/LessonProgress.h"

#include "backend/progress/RequirementManager.h"
#include "backend/progress/StatIDs.h"
#include "backend/progress/StatsManager.h"

namespace backend {
namespace {

/// How many of the flags, counted from 1, are raised without a gap.
template <class Name>
int CountRaised(const StatsManager& stats, int limit, Name name) {
    int count = 0;
    while (count < limit && stats.IsFlagRaised(name(count + 1))) ++count;
    return count;
}

ProgressData ProgressIn(int subject, const StatsManager& stats) {
    constexpr int kCourses = RequirementManager::COURSE_LIMIT, kLessons = RequirementManager::LESSON_LIMIT;
    const int passed = CountRaised(stats, kCourses, [&](int i) { return StatIDs::CourseComplete(subject, i); });
    const int course = std::min(passed + 1, kCourses);
    const int lesson = CountRaised(stats, kLessons, [&](int i) { return StatIDs::LessonComplete(subject, course, i); });
    const auto at = [&](int i, int j) {
        return ProgressData{ProgressData::Subjects(subject), std::to_string(i), std::to_string(j)};
    };
    return passed > 0 && (lesson == 0 || passed == kCourses) ? at(passed, kLessons) : at(course, lesson);
}

}  // namespace

std::vector<ProgressData> GetLessonProgressFromStats(const StatsManager& stats) {
    std::vector<ProgressData> progress;
    for (int subject = 1; subject <= RequirementManager::SUBJECT_LIMIT; ++subject)
        progress.push_back(ProgressIn(subject, stats));
    return progress;
}

}  // namespace backend
