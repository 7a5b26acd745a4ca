#include "backend/records/SubjectInfo.h"

#include "engine/data/Json.h"

namespace backend {

using engine::Json;

std::pair<std::string, std::string> SubjectInfo::FindLastCompleteLesson() const {
    std::pair<std::string, std::string> last;
    for (int number = 1; const CourseInfo& course : CoursesInfoList) {
        if (!course.IsStarted()) break;
        last = {std::to_string(number++), course.GetLastCompleteLesson()};
    }
    return last;
}

ProgressData SubjectInfo::ToProgressData() const {
    const auto [course, lesson] = FindLastCompleteLesson();
    return {ProgressData::NameToSubject(SubjectName), course, lesson};
}

Json SubjectInfo::ToList() const {
    if (CoursesInfoList.empty()) return nullptr;
    Json started = Json::array();
    for (const CourseInfo& course : CoursesInfoList) {
        if (!course.IsStarted()) break;
        started.push_back(course.ToDict());
    }
    if (started.empty()) started.push_back({{"index", -1}, {"trophies", 0}});
    return started;
}

Json SubjectInfo::ToJsonArray(const std::vector<SubjectInfo>& subjects) {
    Json list = Json::array();
    for (const SubjectInfo& subject : subjects) list.push_back(subject.ToList());
    return list;
}

}  // namespace backend
