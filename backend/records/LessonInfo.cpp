#include "backend/records/LessonInfo.h"

namespace backend {

std::string LessonInfo::LessonProgress() const {
    return InfoType == LessonType::Challenge ? "Challenge" : std::to_string(MyIndex + 1);
}

}  // namespace backend
