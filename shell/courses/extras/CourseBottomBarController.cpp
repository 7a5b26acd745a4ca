#include "shell/courses/extras/CourseBottomBarController.h"

#include <string>

#include "engine/core/Object.h"
#include "engine/show/Label.h"
#include "engine/show/Picture.h"
#include "shell/courses/CoursesThemeScriptable.h"

namespace shell {
using namespace engine;

void CourseBottomBarController::OnCreate() {
    for (const auto& child : GetObject().Children())
        blocks_.push_back({*child, child->GetInChildren<Picture>(true), child->GetInChildren<Label>(true)});
}

void CourseBottomBarController::Init(const CoursesThemeScriptable& theme, int numOfCourses) {
    constexpr int kAlwaysThere = 10;
    for (int i = 0; i < int(blocks_.size()); ++i) {
        const Block& block = blocks_[std::size_t(i)];
        block.ParentObject->SetActive(i <= numOfCourses || i < kAlwaysThere);
        block.BackgroundImage->SetColor(theme.courseFill);
        block.NumberText->SetText(i < numOfCourses ? std::to_string(i) : "");
    }
}

}  // namespace shell
