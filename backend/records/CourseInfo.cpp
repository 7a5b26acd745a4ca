#include "backend/records/CourseInfo.h"

#include <algorithm>

#include "engine/data/Json.h"

namespace backend {

void CourseInfo::Pass(int lesson, int stars) {
    if (lesson >= int(LessonList.size())) LessonList.resize(std::size_t(lesson + 1));
    for (int i = 0; i <= lesson; ++i) LessonList[std::size_t(i)].State = LessonState::Approved;
    if (lesson < 0 || stars <= LessonList[std::size_t(lesson)].Gems) return;
    LessonList[std::size_t(lesson)].Gems = stars;
    LessonList[std::size_t(lesson)].InfoType = LessonType::Challenge;
}

bool CourseInfo::IsStarted() const { return !LessonList.empty() && LessonList.front().State == LessonState::Approved; }

std::string CourseInfo::GetLastCompleteLesson() const {
    if (!IsStarted()) return "not started";
    return std::to_string(std::ranges::find(LessonList, LessonState::Open, &LessonInfo::State) - LessonList.begin());
}

engine::Json CourseInfo::ToDict() const {
    const auto end = std::ranges::find_if(LessonList, [](auto& each) { return each.State != LessonState::Approved; });
    if (end == LessonList.begin()) return engine::Json::object();
    return {{"index", end - LessonList.begin() - 1}, {"trophies", std::prev(end)->Gems}};
}

}  // namespace backend
