#include "backend/records/ProgressData.h"

#include <utility>

namespace backend {
namespace {

using Subjects = ProgressData::Subjects;

constexpr std::pair<const char*, Subjects> kSubjects[] = {{"Math", Subjects::Math},
                                                          {"Science", Subjects::Science},
                                                          {"Coding", Subjects::Coding},
                                                          {"Space", Subjects::Space},
                                                          {"English", Subjects::English}};

}  // namespace

const char* ProgressData::SubjectToName(Subjects subject) {
    for (const auto& [name, known] : kSubjects)
        if (known == subject) return name;
    return "NULL";
}

ProgressData::Subjects ProgressData::NameToSubject(const std::string& name) {
    for (const auto& [known, subject] : kSubjects)
        if (name.find(std::string(known, 3)) != std::string::npos) return subject;
    return Subjects::None;
}

std::string ProgressData::GetSendableData() const {
    if (Course == "0" || Lesson == "0") return "Did not enter";
    return "Course: " + Course + ", Lesson: " + Lesson;
}

std::string ProgressData::ToString() const {
    return std::string("Subject: ") + SubjectToName(Subject) + ", Course: " + Course + ", Lesson: " + Lesson;
}

}  // namespace backend
