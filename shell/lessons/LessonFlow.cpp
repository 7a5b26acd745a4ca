#include "shell/lessons/LessonFlow.h"

namespace shell {

using backend::Activity_info, backend::LessonInfo, backend::LessonType;

LessonFlow::LessonFlow(const LessonInfo& lesson) {
    if (lesson.InfoType == LessonType::Challenge) {
        activities_.push_back({lesson.challenge_id, lesson.challenge_code, lesson.challenge_path});
        return;
    }
    activities_ = lesson.activitiesList;
    if (activities_.empty() || activities_.front().activity_code != "Instructions") return;
    instructions_ = activities_.front();
    activities_.erase(activities_.begin());
}

std::vector<std::string> LessonFlow::ActivityIds() const {
    std::vector<std::string> ids;
    for (const Activity_info& activity : activities_) ids.push_back(activity.activity_id);
    return ids;
}

const Activity_info* LessonFlow::Current() const {
    return current_ < activities_.size() ? &activities_[current_] : nullptr;
}

bool LessonFlow::End(bool passed) {
    if (!Current()) return false;
    if (passed) ++current_;
    return true;
}

std::string GetActivitySceneName(const std::string& activityCode, const std::string& subjectName) {
    const bool hasOwnScene = activityCode == "Trivia" && (subjectName == "Science" || subjectName == "Space");
    return hasOwnScene ? "Trivia_" + subjectName + "_Game_Scene" : activityCode;
}

}  // namespace shell
