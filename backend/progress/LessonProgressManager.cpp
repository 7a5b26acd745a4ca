#include "backend/progress/LessonProgressManager.h"

#include "backend/progress/RequirementManager.h"
#include "backend/progress/StatIDs.h"
#include "backend/progress/StatsManager.h"

namespace backend {
namespace {

bool IsWithin(int number, int limit) { return 1 <= number && number <= limit; }

}  // namespace

LessonState LessonProgressManager::GetState(int subject, int course, int lesson) const {
    if (!IsWithin(subject, RequirementManager::SUBJECT_LIMIT) || !IsWithin(course, RequirementManager::COURSE_LIMIT) ||
        !IsWithin(lesson, RequirementManager::LESSON_LIMIT))
        return LessonState::Locked;
    const bool isChallenge = lesson == RequirementManager::LESSON_LIMIT;
    const std::string passed =
        isChallenge ? StatIDs::CourseComplete(subject, course) : StatIDs::LessonComplete(subject, course, lesson);
    if (stats_.IsFlagRaised(passed)) return LessonState::Approved;
    return requirements_.GetRequirementStatus(subject, course, lesson) ? LessonState::Open : LessonState::Locked;
}

int LessonProgressManager::GetStars(int subject, int course) const {
    return stats_.GetValueFor(StatIDs::ChallengeComplete(subject, course));
}

}  // namespace backend
