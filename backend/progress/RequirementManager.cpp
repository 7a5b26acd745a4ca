#include "backend/progress/RequirementManager.h"

#include "backend/progress/StatsManager.h"

namespace backend {

void RequirementManager::OnStatChange(const Stat& stat) {
    for (Requirement& requirement : requirements_)
        if (requirement.Conditions.Mention(stat.ID) && requirement.Conditions.Hold(stats_))
            requirement.OnRequirementMet.Raise(requirement);
}

Requirement* RequirementManager::GetRequirement(int subject, int course, int lesson) {
    const int place = ((subject - 1) * COURSE_LIMIT + course - 1) * LESSON_LIMIT + lesson - 1;
    return place < int(requirements_.size()) ? &requirements_[std::size_t(place)] : nullptr;
}

bool RequirementManager::GetRequirementStatus(int subject, int course, int lesson) {
    Requirement* requirement = GetRequirement(subject, course, lesson);
    return requirement && requirement->Conditions.Hold(stats_);
}

}  // namespace backend
